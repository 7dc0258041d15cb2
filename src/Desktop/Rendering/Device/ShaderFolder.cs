using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using Halyard.Desktop.Windows;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>Compiles shader programs from the files of a folder. A file may include others.</summary>
/// <param name="share">Creates a second context in which a worker compiles what is planned; it may answer null.</param>
internal sealed class ShaderFolder(GpuDevice gpu, string folder, Func<SharedContext?>? share = null)
{
    /// <summary>Longest wait for the worker while a loading screen moves.</summary>
    private const int FrameMilliseconds = 30;

    private readonly GL gl = gpu.Gl;

    /// <summary>All programs by their files and defines. Those without users are spare.</summary>
    private readonly Dictionary<string, (ShaderProgram Program, int Users)> known = [];

    /// <summary>Those that are to be made ahead. The worker takes from it, too.</summary>
    private readonly ConcurrentQueue<(string Vertex, string? Fragment, string[] Defines)> planned = [];

    /// <summary>What the worker has compiled.</summary>
    private readonly ConcurrentQueue<(string Key, uint Program)> made = [];

    private SharedContext? context;
    private Thread? worker;

    /// <summary>Whether the system gives no second context, so that this thread does all by itself.</summary>
    private bool isRefused;

    /// <summary>What was planned so far; null while programs are made.</summary>
    private HashSet<string>? noted;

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
    /// Compiles a program, or shares one that is there already: most are the same at several quality settings. Every failure throws a
    /// <see cref="ShaderException"/>.
    /// </summary>
    public ShaderProgram Make(string vertex, string? fragment, params ReadOnlySpan<string> defines)
    {
        string key = KeyOf(vertex, fragment, defines);
        if (noted != null)
        {
            if (!known.ContainsKey(key) && noted.Add(key)) planned.Enqueue((vertex, fragment, [.. defines]));
            return new(gl);
        }
        TakeMade();
        if (known.TryGetValue(key, out var shared))
        {
            known[key] = shared with { Users = shared.Users + 1 };
            return shared.Program;
        }
        uint program = Compile(vertex, fragment, defines);
        gpu.WhileBusy?.Invoke();
        return Add(key, program, users: 1);
    }

    /// <summary>Takes down which programs will be needed, without making any.</summary>
    /// <param name="make">Makes all of them.</param>
    public void Plan(Action make)
    {
        planned.Clear();
        noted = [];
        try
        {
            make();
        }
        finally
        {
            noted = null;
        }
    }

    /// <summary>
    /// Compiles the planned programs ahead, on a worker with a context of its own or, where there is none, on this thread for some milliseconds. True once all are
    /// there.
    /// </summary>
    /// <param name="helps">Whether this thread works in any case, since nothing but a loading screen moves.</param>
    public bool MakePlanned(double milliseconds, bool helps)
    {
        TakeMade();
        if (!helps) StartWorker();
        if (worker == null || helps)
        {
            for (long start = Stopwatch.GetTimestamp(); planned.TryDequeue(out var next);)
            {
                MakeSpare(next);
                if (Stopwatch.GetElapsedTime(start).TotalMilliseconds <= milliseconds) continue;
                // A driver that has them all on the disk is through before another context would be there.
                StartWorker();
                return false;
            }
        }
        return HasEnded(helps ? FrameMilliseconds : 0) && planned.IsEmpty;
    }

    /// <summary>
    /// Waits until the worker has gone, and deletes all programs once nobody draws with them: also those of pipelines that a faulty shader left unfinished, which
    /// would else outlive a change of their files.
    /// </summary>
    public void Clear()
    {
        planned.Clear();
        HasEnded(Timeout.Infinite);
        foreach (var (program, _) in known.Values) program.Delete();
        known.Clear();
    }

    /// <summary>Deletes the programs that nobody uses any more, and makes no further ones ahead.</summary>
    public void DeleteSpare()
    {
        // Called in every frame, and clearing an empty queue allocates.
        if (!planned.IsEmpty) planned.Clear();
        HasEnded(milliseconds: 0);
        foreach (var (key, (program, users)) in known)
        {
            if (users > 0) continue;
            program.Delete();
            known.Remove(key);
        }
    }

    private static string KeyOf(string vertex, string? fragment, ReadOnlySpan<string> defines) => $"{vertex}\n{fragment}\n{string.Join('\n', defines)}";

    private ShaderProgram Add(string key, uint program, int users)
    {
        var added = new ShaderProgram(gl, program, () => known[key] = known[key] with { Users = known[key].Users - 1 });
        known.Add(key, (added, users));
        return added;
    }

    private void MakeSpare((string Vertex, string? Fragment, string[] Defines) next)
    {
        try
        {
            Make(next.Vertex, next.Fragment, next.Defines).Release();
        }
        catch (ShaderException)
        {
            // Whoever needs it will meet the same fault, and knows what to do.
        }
    }

    private void StartWorker()
    {
        if (worker != null || planned.IsEmpty || isRefused || share == null) return;
        context = share();
        isRefused = context == null;
        if (isRefused) return;
        worker = new(Work) { IsBackground = true, Name = "Shader compiler" };
        worker.Start();
    }

    private void Work()
    {
        isRefused = !context!.Enter();
        if (isRefused) return;
        while (planned.TryDequeue(out var next))
        {
            try
            {
                uint program = Compile(next.Vertex, next.Fragment, next.Defines);
                // Another context sees only what is finished.
                gl.Finish();
                made.Enqueue((KeyOf(next.Vertex, next.Fragment, next.Defines), program));
            }
            catch (Exception error) when (error is ShaderException or IOException)
            {
                // The same as above.
            }
        }
        context.Leave();
    }

    /// <summary>Whether no worker is left after that time.</summary>
    private bool HasEnded(int milliseconds)
    {
        if (worker == null) return true;
        if (!worker.Join(milliseconds)) return false;
        TakeMade();
        context!.Dispose();
        (worker, context) = (null, null);
        return true;
    }

    private void TakeMade()
    {
        while (made.TryDequeue(out var next))
        {
            if (known.ContainsKey(next.Key)) gl.DeleteProgram(next.Program);
            else Add(next.Key, next.Program, users: 0);
        }
    }

    /// <summary>Compiles a program in the context of the calling thread.</summary>
    private uint Compile(string vertex, string? fragment, ReadOnlySpan<string> defines)
    {
        uint program = gl.CreateProgram(), vertexShader = Attach(program, ShaderType.VertexShader, vertex, Read(vertex, defines));
        uint fragmentShader = fragment != null ? Attach(program, ShaderType.FragmentShader, fragment, Read(fragment, defines)) : 0;
        gl.LinkProgram(program);
        // A driver keeps the parsed code of what is still attached, which the program no longer needs: a hundred megabytes for all of them.
        gl.DetachShader(program, vertexShader);
        if (fragmentShader != 0) gl.DetachShader(program, fragmentShader);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0) return program;
        string complaint = gl.GetProgramInfoLog(program);
        gl.DeleteProgram(program);
        throw new ShaderException($"{vertex} and {fragment} don't fit together: {complaint}");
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
