// Shared by everything that is a flat picture in the air.
uniform vec4 sheet;     // pictures across and down, softness, whether sun and sky fall on it
uniform vec4 glowing;   // brightness, 1 where it adds its light, 1 where it has a picture, 1 where walls don't hide it
