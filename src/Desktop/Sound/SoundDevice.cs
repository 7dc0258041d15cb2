using System.Runtime.InteropServices;
using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using Silk.NET.Core.Contexts;
using Silk.NET.OpenAL;

namespace Halyard.Desktop.Sound;

/// <summary>An OpenAL device: the sound card, or a loopback device in memory.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private const int Connected = 0x313, FullName = 0x1013, Frequency = 0x1007, OutputLimiter = 0x199A, StereoSources = 0x1011, MonoSources = 0x1010;
    private const int Channels = 0x1990, SampleType = 0x1991, Stereo = 0x1501, Float = 0x1406;

    private readonly nint library;
    private readonly ALContext contexts;
    private readonly Device* device;
    private readonly Context* context;
    private bool isPaused;

    private SoundDevice(bool isInMemory)
    {
        // The package names its files differently from what the binding looks for.
        string file = OperatingSystem.IsWindows() ? "openal.dll" : OperatingSystem.IsMacOS() ? "libopenal.dylib" : "libopenal.so";
        library = NativeLibrary.Load(file, typeof(SoundDevice).Assembly, null);
        var functions = new LamdaNativeContext(name => NativeLibrary.TryGetExport(library, name, out nint address) ? address : 0);
        contexts = new(functions);
        Al = new(functions);

        // The limiter keeps a street full of explosions from crackling.
        int[] wishes =
        [
            Frequency, SoundClip.Rate, OutputLimiter, 1, MonoSources, SoundPlayer.MostVoices, StereoSources, SoundPlayer.MostVoices,
            isInMemory ? Channels : 0, Stereo, SampleType, Float, 0,
        ];
        device = isInMemory ? ((delegate* unmanaged[Cdecl]<byte*, Device*>)Function("alcLoopbackOpenDeviceSOFT"))(null) : contexts.OpenDevice("");
        if (device == null) return;
        fixed (int* list = wishes) context = contexts.CreateContext(device, list);
        contexts.MakeContextCurrent(context);
        // The world works out by itself how loud each thing is; only directions are left to do.
        Al.DistanceModel(DistanceModel.None);
    }

    public AL Al { get; }

    public string Name => contexts.GetContextProperty(device, (GetContextString)FullName);

    public bool IsPaused
    {
        set
        {
            if (isPaused == value) return;
            isPaused = value;
            ((delegate* unmanaged[Cdecl]<Device*, void>)Function(value ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"))(device);
        }
    }

    /// <summary>False once the sound card was unplugged.</summary>
    public bool IsConnected
    {
        get
        {
            int isConnected;
            contexts.GetContextProperty(device, (GetContextInteger)Connected, 1, &isConnected);
            return isConnected != 0;
        }
    }

    /// <summary>Opens the sound card. Null where there is none or no library for it: the game runs silent then.</summary>
    public static SoundDevice? Open(Log log)
    {
        try
        {
            var opened = new SoundDevice(isInMemory: false);
            if (opened.context != null)
            {
                log.Info($"Sound goes to {opened.Name}.");
                return opened;
            }
            opened.Dispose();
            log.Info("There is no sound card: the game runs silent.");
        }
        catch (DllNotFoundException error)
        {
            log.Warn("The sound library is missing: the game runs silent.", error);
        }
        return null;
    }

    /// <summary>Opens a loopback device, which only mixes when asked, so that tests can examine the result.</summary>
    public static SoundDevice OpenInMemory() => new(isInMemory: true);

    /// <summary>Mixes the next samples of a loopback device: left and right in turn.</summary>
    public void Render(Span<float> samples)
    {
        fixed (float* start = samples)
            ((delegate* unmanaged[Cdecl]<Device*, float*, int, void>)Function("alcRenderSamplesSOFT"))(device, start, samples.Length / 2);
    }

    public void Dispose()
    {
        if (context != null)
        {
            contexts.MakeContextCurrent((Context*)null);
            contexts.DestroyContext(context);
        }
        if (device != null) contexts.CloseDevice(device);
    }

    /// <summary>Address of a function, also of an extension, which only the device knows; null where it lacks it.</summary>
    public void* Function(string name) => contexts.GetProcAddress(device, name);
}
