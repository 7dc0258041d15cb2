// Shared by everything that is a flat picture in the air.
uniform vec4 sheet;     // pictures across and down, softness, sharpness
uniform vec3 glowing;   // brightness, 1 where it adds its light, 1 where it has a picture and 2 a relief
