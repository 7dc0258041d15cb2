using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>
/// Reflection probes for mirror images and ambient light: two small cube maps, one in the street before the camera and one above its roofs. Each face
/// is rendered anew and blended into the old one, so hour, place and traffic change softly.
/// </summary>
internal sealed class Reflections
{
    public const int Size = 128;
    public const int Levels = 8;
    public const int Faces = 12;

    private const float AboveRoofs = 22.5f;
    public const float EyeHeight = 3.5f;
    private const float LongestJump = 120;

    /// <summary>Weight with which a new picture is blended into the old one.</summary>
    private const float Renewal = 0.35f;

    private readonly GpuDevice gpu;
    private readonly GpuTexture[] cubes;
    private readonly GpuTarget[] faces = new GpuTarget[Faces];
    private readonly GpuTexture picture;
    private readonly GpuTexture depth;
    private Vector3 wanted;
    private Vector3 place;

    public Reflections(GpuDevice gpu)
    {
        this.gpu = gpu;
        cubes = [gpu.Cube(Size, InternalFormat.Rgba16f, Levels), gpu.Cube(Size, InternalFormat.Rgba16f, Levels)];
        picture = gpu.Texture(Size, Size, InternalFormat.Rgba16f);
        depth = gpu.Texture(Size, Size, InternalFormat.DepthComponent24);
        Target = gpu.Target(depth, picture);
        for (int i = 0; i < Faces; i++)
        {
            faces[i] = gpu.CubeFace(cubes[i / 6], i % 6, depth);
            gpu.Begin(faces[i]);
            gpu.Gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        foreach (var cube in cubes)
        {
            gpu.Edit(cube);
            gpu.Gl.GenerateMipmap(TextureTarget.TextureCubeMap);
        }
    }

    public GpuTarget Target { get; }

    /// <summary>
    /// Position of the street's probe, and the height of the ground there. It follows the wanted position while its faces are renewed.
    /// </summary>
    public Vector4 SeenFrom => new(place, place.Y - EyeHeight);

    /// <summary>Whether all faces are invalid and must be rendered before the next picture.</summary>
    public bool IsOutdated { get; set; } = true;

    public void Follow(Vector3 outlook)
    {
        wanted = outlook;
        if (Vector3.Distance(wanted, place) > LongestJump) IsOutdated = true;
    }

    /// <summary>The camera of a face: six for the street, then six for the roofs.</summary>
    public static Camera FaceAt(Vector3 outlook, int face)
        => Camera.CubeFace(face < 6 ? outlook : outlook + new Vector3(0, AboveRoofs, 0), face % 6, near: 0.3f, far: 1500);

    /// <summary>Blends the picture just drawn into <see cref="Target"/> into the probe.</summary>
    public void Take(int face, ShaderProgram copy)
    {
        var gl = gpu.Gl;
        bool isStreet = face < 6;
        float share = IsOutdated ? 1 : Renewal;
        gpu.Bind(Units.Colour, picture);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        gl.BlendColor(0, 0, 0, share);
        gl.BlendFunc(BlendingFactor.ConstantAlpha, BlendingFactor.OneMinusConstantAlpha);
        gpu.Fill(faces[face], copy);
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
        if (IsOutdated) place = wanted;
        else if (isStreet) place = Vector3.Lerp(place, wanted, share / 6);
        // Level by level the picture blurs; the smallest ones light matt surfaces.
        if (IsOutdated && face % 6 != 5) return;
        gpu.Edit(cubes[isStreet ? 0 : 1]);
        gl.GenerateMipmap(TextureTarget.TextureCubeMap);
    }

    public void Bind()
    {
        gpu.Bind(Units.Street, cubes[0]);
        gpu.Bind(Units.Roof, cubes[1]);
    }

    public void Delete()
    {
        foreach (var face in faces) gpu.Delete(face);
        foreach (var cube in cubes) gpu.Delete(cube);
        gpu.Delete(Target);
        gpu.Delete(picture);
        gpu.Delete(depth);
    }
}
