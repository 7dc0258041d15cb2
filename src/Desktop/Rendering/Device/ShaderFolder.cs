using System.Text;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>Compiles shader programs from the files of a folder. A file may include others.</summary>
internal sealed class ShaderFolder(GpuDevice gpu, string folder)
{
    private readonly GL gl = gpu.Gl;

    public static string Beside => Path.Combine(AppContext.BaseDirectory, "shaders");

    /// <summary>The shader folder in the source tree, if the program runs there: developers edit the files in place.</summary>
    public static string? Sources
    {
        get
        {
            for (var place = new DirectoryInfo(AppContext.BaseDirectory); place != null; place = place.Parent)
            {
                string candidate = Path.Combine(place.FullName, "src", "Desktop", "shaders");
                if (Directory.Exists(candidate)) return candidate;
            }
            return null;
        }
    }

    /// <summary>Compiles a program. Every failure throws a <see cref="ShaderException"/>.</summary>
    public ShaderProgram Make(string vertex, string? fragment, params ReadOnlySpan<string> defines)
    {
        uint program = gl.CreateProgram();
        Attach(program, ShaderType.VertexShader, vertex, defines);
        if (fragment != null) Attach(program, ShaderType.FragmentShader, fragment, defines);
        gl.LinkProgram(program);
        gpu.WhileBusy?.Invoke();
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0) return new(gl, program);
        string complaint = gl.GetProgramInfoLog(program);
        gl.DeleteProgram(program);
        throw new ShaderException($"{vertex} and {fragment} don't fit together: {complaint}");
    }

    private void Attach(uint program, ShaderType type, string file, ReadOnlySpan<string> defines)
    {
        var text = new StringBuilder("#version 410 core\n");
        foreach (string define in (ReadOnlySpan<string>)[.. ShaderConstants.Defines, .. defines]) text.Append("#define ").Append(define).Append('\n');
        Read(file, text);
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text.ToString());
        gl.CompileShader(shader);
        bool isSound = gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0;
        string complaint = isSound ? "" : gl.GetShaderInfoLog(shader);
        if (isSound) gl.AttachShader(program, shader);
        // Goes together with the program that holds it.
        gl.DeleteShader(shader);
        if (!isSound) throw new ShaderException($"{file}: {complaint}");
    }

    private void Read(string file, StringBuilder into)
    {
        string path = Path.Combine(folder, file);
        if (!File.Exists(path)) throw new ShaderException($"The file {path} is missing.");
        foreach (string line in File.ReadLines(path))
        {
            if (line.StartsWith("#include ", StringComparison.Ordinal)) Read(line[9..].Trim(), into);
            else into.Append(line).Append('\n');
        }
    }
}
