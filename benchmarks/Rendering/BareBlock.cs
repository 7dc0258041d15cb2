/*
 * Draws the boxes of BoxBlock and a ground plate with plain OpenGL, in two passes over the same
 * buffers. The constructor compiles two programs that share a vertex shader, uploads one box and a
 * matrix for each instance, and makes a depth-only target. Turn first fills the shadow map from
 * the sun, then draws into the window while reading that map. Begin sets up target, program and
 * view for each pass, and the calls of Draw after it rely on that and on the buffers that Turn has
 * bound.
 */
using System.Numerics;
using Halyard.Desktop.Windows;
using Silk.NET.OpenGL;

namespace Halyard.Benchmarks.Rendering;

/// <summary>
/// The block of boxes with the least that shows it: one call a kind into a shadow map, and one into the window with nine looks at that map.
/// </summary>
internal sealed unsafe class BareBlock : IBenchmark
{
    /// <summary>
    /// The matrix takes locations 2 to 5, one for each column. The normal is passed on without it
    /// because the boxes are only scaled and moved, never turned, so their faces keep their
    /// directions.
    /// </summary>
    private const string Vertex = """
        #version 410 core
        layout(location = 0) in vec3 corner;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in mat4 box;
        uniform mat4 view;
        out vec3 place, facing;
        void main() { vec4 p = box * vec4(corner, 1.0); place = p.xyz; facing = normal; gl_Position = view * p; }
        """;

    /// <summary>
    /// Walls get windows from a repeating pane of 1.6 by 3 units: glass runs from 0.4 to 1.2 across
    /// and from 0.9 to 2.4 up. The place is pushed 0.25 along the normal and its depth lowered by
    /// 0.0015 before the shadow test, or faces would shade themselves. Nine tests add up to lit, so
    /// 6 passed ones give 6/9 of the sunlight. Haze grows with distance: at 100 units it is 1 -
    /// exp(-0.22), about a fifth.
    /// </summary>
    private const string Fragment = """
        #version 410 core
        in vec3 place, facing;
        uniform sampler2D shadowMap;
        uniform mat4 sunView;
        uniform vec4 colour, sun, eye;
        out vec4 result;
        void main()
        {
            vec3 n = normalize(facing), base = colour.rgb;
            if (abs(n.y) < 0.5)
            {
                vec2 pane = fract(vec2(abs(n.x) > 0.5 ? place.z : place.x, place.y) / vec2(1.6, 3.0));
                float window = step(0.25, pane.x) * step(pane.x, 0.75) * step(0.3, pane.y) * step(pane.y, 0.8);
                base = mix(base, vec3(0.16, 0.22, 0.3), window);
            }
            vec3 s = (sunView * vec4(place + n * 0.25, 1.0)).xyz * 0.5 + 0.5;
            float lit = 0.0;
            for (int y = -1; y <= 1; y++)
                for (int x = -1; x <= 1; x++) lit += step(s.z - 0.0015, texture(shadowMap, s.xy + vec2(x, y) / 2048.0).r);
            vec3 sky = mix(vec3(0.34, 0.32, 0.3), vec3(0.5, 0.58, 0.7), n.y * 0.5 + 0.5);
            vec3 c = base * (sky * 0.75 + vec3(1.25, 1.15, 0.95) * max(dot(n, sun.xyz), 0.0) * lit / 9.0);
            result = vec4(pow(mix(c, vec3(0.62, 0.75, 0.9), 1.0 - exp(-length(place - eye.xyz) * 0.0022)), vec3(0.95)), 1.0);
        }
        """;

    /// <summary>
    /// Depth is written without any fragment output, so the shadow pass needs no more than an empty
    /// main.
    /// </summary>
    private const string DepthOnly = "#version 410 core\nvoid main() { }";

    /// <summary>
    /// It has length 1 because the shader takes its dot product with the normal as the strength of
    /// the light.
    /// </summary>
    private static readonly Vector3 Sun = Vector3.Normalize(new(0.55f, 0.75f, 0.35f));

    private readonly GL gl;
    private readonly uint picture, depth, layout, boxes, shadowMap, shadowTarget;
    private int turn;

    public BareBlock(GameWindow window)
    {
        gl = window.Gl;
        (picture, depth) = (Program(Fragment), Program(DepthOnly));
        layout = gl.GenVertexArray();
        // The vertex array has to be bound before SendBox, as it records the attribute pointers
        // and the index buffer.
        gl.BindVertexArray(layout);
        SendBox();
        boxes = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, boxes);
        // Draw finds a kind by its offset, so the boxes must lie kind after kind, BoxBlock.Blocks
        // of each. The ground comes last and counts as kind BoxBlock.Kinds.
        Matrix4x4[] places = [.. BoxBlock.Boxes.Select(box => Matrix4x4.CreateScale(box.Size) * Matrix4x4.CreateTranslation(box.Centre)),
            Matrix4x4.CreateScale(900, 1, 900) * Matrix4x4.CreateTranslation(0, -0.5f, 0)];
        gl.BufferData<Matrix4x4>(BufferTargetARB.ArrayBuffer, places, BufferUsageARB.StaticDraw);
        for (uint i = 2; i < 6; i++)
        {
            gl.EnableVertexAttribArray(i);
            // The matrix columns advance once per instance instead of once per corner. Their
            // pointers are left to Draw, which sets them for each kind.
            gl.VertexAttribDivisor(i, 1);
        }
        shadowMap = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, shadowMap);
        gl.TexImage2D(
            TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, BoxBlock.ShadowSize, BoxBlock.ShadowSize, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        // The default minifying filter expects mipmaps, and without them the texture would be
        // incomplete. Nearest also hands the shader stored depths, not blends of them.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Nearest);
        shadowTarget = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, shadowTarget);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, shadowMap, 0);
        // The target has no colour attachment, so drawing to and reading from colour are switched
        // off for it.
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    public void Turn()
    {
        var eye = BoxBlock.EyeAt(turn++);
        // System.Numerics projects depth to 0 to 1. Lens turns z into 2z - w, so the near plane
        // moves from 0 to -1 and the far one stays at 1.
        var lens = Lens(Matrix4x4.CreatePerspectiveFieldOfView(MathF.PI / 3, 16 / 9f, 0.5f, 700));
        var view = Matrix4x4.CreateLookAt(eye, new(0, 6, 0), Vector3.UnitY) * lens;
        // The sun's eye stands 300 units from the origin and sees depths from 50 to 560, which is
        // from 250 units before the origin to 260 behind it, over a square of 420.
        var sunView = Matrix4x4.CreateLookAt(Sun * 300, Vector3.Zero, Vector3.UnitY) * Lens(Matrix4x4.CreateOrthographic(420, 420, 50, 560));
        // The state is set anew in each turn, since other benchmarks may draw into the same window
        // and leave theirs behind.
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, shadowMap);
        // A sampler object left on unit 0 would override the filters of the shadow map. The
        // shader's sampler is never assigned and so reads unit 0.
        gl.BindSampler(0, 0);
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, boxes);
        Begin(shadowTarget, BoxBlock.ShadowSize, BoxBlock.ShadowSize, depth, sunView);
        // The ground is left out here: it receives shadows but casts none into the map.
        for (int kind = 0; kind < BoxBlock.Kinds; kind++) Draw(kind, BoxBlock.Blocks);

        Begin(0, BoxBlock.Width, BoxBlock.Height, picture, view);
        // These uniforms go to the program in use, so they must follow Begin.
        gl.UniformMatrix4(gl.GetUniformLocation(picture, "sunView"), 1, false, (float*)&sunView);
        gl.Uniform4(gl.GetUniformLocation(picture, "sun"), Sun.X, Sun.Y, Sun.Z, 0);
        gl.Uniform4(gl.GetUniformLocation(picture, "eye"), eye.X, eye.Y, eye.Z, 0);
        int colour = gl.GetUniformLocation(picture, "colour");
        for (int kind = 0; kind <= BoxBlock.Kinds; kind++)
        {
            var c = BoxBlock.ColourOf(kind);
            gl.Uniform4(colour, c.X, c.Y, c.Z, 1);
            Draw(kind, kind < BoxBlock.Kinds ? BoxBlock.Blocks : 1);
        }
        // Waits until the driver has finished all of it, so that the drawing falls within the
        // measured turn.
        gl.Finish();
    }

    public void Dispose() { }

    /// <summary>OpenGL's depth runs from -1 to 1.</summary>
    private static Matrix4x4 Lens(Matrix4x4 lens) => lens * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    private void Begin(uint target, int width, int height, uint program, Matrix4x4 view)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        gl.UseProgram(program);
        // Nothing is transposed: the row-vector matrices of System.Numerics lie in memory just as
        // GLSL's column-vector ones do.
        gl.UniformMatrix4(gl.GetUniformLocation(program, "view"), 1, false, (float*)&view);
    }

    private void Draw(int kind, int count)
    {
        // Moving the pointers chooses the kind, as OpenGL 4.1 has no draw call with a first
        // instance. A matrix is 64 bytes, so kind 2 starts at 128 * BoxBlock.Blocks, and its
        // columns follow 16 bytes apart. The pointers refer to the buffer bound at this moment,
        // which must be boxes.
        for (uint i = 0; i < 4; i++)
            gl.VertexAttribPointer(2 + i, 4, VertexAttribPointerType.Float, false, 64, (void*)(kind * BoxBlock.Blocks * 64 + i * 16));
        gl.DrawElementsInstanced(PrimitiveType.Triangles, 36, DrawElementsType.UnsignedInt, null, (uint)count);
    }

    private void SendBox()
    {
        var box = PlainBox.Make();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gl.GenBuffer());
        gl.BufferData<Vector3>(BufferTargetARB.ArrayBuffer, [.. box.Positions, .. box.Normals], BufferUsageARB.StaticDraw);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, 0, null);
        // The normals lie behind all positions in the same buffer, 12 bytes for each position
        // further on.
        gl.VertexAttribPointer(1, 3, VertexAttribPointerType.Float, false, 0, (void*)(box.Positions.Length * sizeof(Vector3)));
        gl.EnableVertexAttribArray(0);
        gl.EnableVertexAttribArray(1);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, box.Indices, BufferUsageARB.StaticDraw);
    }

    private uint Program(string fragment)
    {
        uint program = gl.CreateProgram();
        foreach (var (type, text) in new[] { (ShaderType.VertexShader, Vertex), (ShaderType.FragmentShader, fragment) })
        {
            uint shader = gl.CreateShader(type);
            gl.ShaderSource(shader, text);
            gl.CompileShader(shader);
            gl.AttachShader(program, shader);
        }
        gl.LinkProgram(program);
        // A shader that failed to compile makes the linking fail too, so this one check catches
        // both.
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException(gl.GetProgramInfoLog(program));
        return program;
    }
}
