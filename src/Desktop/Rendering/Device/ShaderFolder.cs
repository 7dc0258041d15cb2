using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>Compiles shader programs from the files of a folder. A file may include others.</summary>
internal sealed class ShaderFolder(GpuDevice gpu, string folder)
{
    private readonly GL gl = gpu.Gl;

    /// <summary>All programs by a hash of their whole text. Those without users are spare.</summary>
    private readonly Dictionary<string, (ShaderProgram Program, int Users)> known = [];

    private readonly Queue<(string Vertex, string? Fragment, string[] Defines)> planned = [];
    private bool isPlanning;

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

    /// <summary>
    /// Compiles a program, or shares one of the same text: most programs are the same at several quality settings. Every failure throws a
    /// <see cref="ShaderException"/>.
    /// </summary>
    public ShaderProgram Make(string vertex, string? fragment, params ReadOnlySpan<string> defines)
    {
        if (isPlanning)
        {
            planned.Enqueue((vertex, fragment, [.. defines]));
            return new(gl);
        }
        string key = KeyOf(vertex, fragment, defines, out string vertexText, out string fragmentText);
        if (known.TryGetValue(key, out var shared))
        {
            known[key] = shared with { Users = shared.Users + 1 };
            return shared.Program;
        }
        uint program = gl.CreateProgram(), vertexShader = Attach(program, ShaderType.VertexShader, vertex, vertexText);
        uint fragmentShader = fragment != null ? Attach(program, ShaderType.FragmentShader, fragment, fragmentText) : 0;
        gl.LinkProgram(program);
        // A driver keeps the parsed code of what is still attached, which the program no longer needs: a hundred megabytes for all of them.
        gl.DetachShader(program, vertexShader);
        if (fragmentShader != 0) gl.DetachShader(program, fragmentShader);
        gpu.WhileBusy?.Invoke();
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0)
        {
            var made = new ShaderProgram(gl, program, () => known[key] = known[key] with { Users = known[key].Users - 1 });
            known.Add(key, (made, 1));
            return made;
        }
        string complaint = gl.GetProgramInfoLog(program);
        gl.DeleteProgram(program);
        throw new ShaderException($"{vertex} and {fragment} don't fit together: {complaint}");
    }

    /// <summary>Takes down which programs will be needed, without making any.</summary>
    /// <param name="make">Makes all of them.</param>
    public void Plan(Action make)
    {
        planned.Clear();
        isPlanning = true;
        try
        {
            make();
        }
        finally
        {
            isPlanning = false;
        }
    }

    /// <summary>Compiles one of the planned programs as a spare one, if nobody has it yet. False where none is left.</summary>
    public bool MakeNext()
    {
        if (!planned.TryDequeue(out var next)) return false;
        try
        {
            Make(next.Vertex, next.Fragment, next.Defines).Release();
        }
        catch (ShaderException)
        {
            // Whoever needs it will meet the same fault, and knows what to do.
        }
        return true;
    }

    /// <summary>Deletes the programs that nobody uses any more.</summary>
    public void DeleteSpare()
    {
        foreach (var (key, (program, users)) in known)
        {
            if (users > 0) continue;
            program.Delete();
            known.Remove(key);
        }
    }

    private string KeyOf(string vertex, string? fragment, ReadOnlySpan<string> defines, out string vertexText, out string fragmentText)
    {
        (vertexText, fragmentText) = (Read(vertex, defines), fragment != null ? Read(fragment, defines) : "");
        return Convert.ToBase64String(SHA256.HashData(MemoryMarshal.AsBytes((vertexText + fragmentText).AsSpan())));
    }

    private string Read(string file, ReadOnlySpan<string> defines)
    {
        var text = new StringBuilder("#version 410 core\n");
        foreach (string define in (ReadOnlySpan<string>)[.. ShaderConstants.Defines, .. defines]) text.Append("#define ").Append(define).Append('\n');
        if (gpu.IsSoftware) text.Append("#define ROLLED\n");
        Read(file, text);
        return text.ToString();
    }

    private uint Attach(uint program, ShaderType type, string file, string text)
    {
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        bool isSound = gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0;
        string complaint = isSound ? "" : gl.GetShaderInfoLog(shader);
        if (isSound) gl.AttachShader(program, shader);
        // It lives until it is detached.
        gl.DeleteShader(shader);
        return isSound ? shader : throw new ShaderException($"{file}: {complaint}");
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
