using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Sound.Radio;

/// <summary>Plays music stations and radio calls. It is muted while the menu is open.</summary>
internal sealed class RadioController : ISubBean
{
    /// <summary>Seconds in which it dies away behind whoever gets out.</summary>
    private const float DyingSeconds = 1;

    /// <summary>Factor by which the driver has turned the music up at full speed, and that speed in metres a second.</summary>
    private const float TurnedUp = 1.8f, FullSpeed = 30;

    private readonly SoundSource source;
    private readonly IRadioDevice radioDevice;
    private readonly IRadioDevice radioSetDevice;
    [Inject] private ICanvasManager canvasManager = null!;
    private IRadioDevice device;
    private RadioState state = RadioState.Disabled;
    private bool isFirstActivation = true;
    private float dying;

    public RadioController(SceneObject owner, IReadOnlyList<RadioStationInfo> stations)
    {
        source = owner.AddChild("Radio").Add(new SoundSource());
        if (owner.World.Sound.Library.Categories.TryGetValue("radio", out var category)) source.Use(category);
        radioDevice = new RadioDevice(source, [.. stations.Where(station => station.TypeOfRadio == RadioType.Radio)]);
        radioSetDevice = new RadioSetDevice(source, [.. stations.Where(station => station.TypeOfRadio == RadioType.RadioSet)]);
        device = radioDevice;
    }

    public bool IsMusicOn => state == RadioState.Play && device == radioDevice;

    /// <summary>Volume of the music stations as a share. Their programme goes on while nobody hears it.</summary>
    public float MusicShare { get; set; } = 1;

    /// <summary>Whether a station is to be heard, and no other music has taken its place.</summary>
    public bool IsMusicHeard => IsMusicOn && MusicShare > 0.5f;

    /// <summary>That of the vehicle in metres a second.</summary>
    public float Speed { get; set; }

    /// <summary>Whether somebody speaks on the radio set right now.</summary>
    public bool IsCalling => state == RadioState.Play && device == radioSetDevice && source.IsPlaying;

    public void SetActiveRadio(bool status, RadioType type)
    {
        if (isFirstActivation)
        {
            isFirstActivation = false;
            canvasManager.AddListener<PauseActivateEvent>(_ => PauseActivateEventHandler(), EventContextType.Global);
            canvasManager.AddListener<PauseDeactivateEvent>(_ => PauseDeactivateEventHandler(), EventContextType.Global);
        }
        RememberStation();
        device = type == RadioType.RadioSet ? radioSetDevice : radioDevice;
        if (status && type != RadioType.None) TuneIn(nextStation: false);
        else
        {
            if (state != RadioState.Disabled) dying = DyingSeconds;
            state = RadioState.Disabled;
        }
    }

    public void SwitchStation(bool nextStation)
    {
        if (state == RadioState.Disabled) return;
        RememberStation();
        TuneIn(nextStation);
    }

    public void FillContentForRadioView(IconVisual radioIcon, Label radioName, out bool isRadioActive)
    {
        isRadioActive = state != RadioState.Disabled;
        radioIcon.Icon = isRadioActive ? device.GetCurrentStationSprite() : "";
        radioName.Text = isRadioActive ? device.GetCurrentStationName() : "";
    }

    /// <summary>Called once a frame: starts the next track after the last one, or lets the last one die away.</summary>
    public void UpdateRadio(float seconds)
    {
        dying = MathF.Max(0, dying - seconds);
        float music = MusicShare * float.Lerp(1, TurnedUp, MathF.Min(Speed / FullSpeed, 1));
        source.Volume = (device == radioDevice ? music : 1) * (state == RadioState.Disabled ? dying / DyingSeconds : 1);
        if (state == RadioState.Disabled && dying == 0) source.Stop();
        if (state == RadioState.Play && !source.IsPlaying) device.GoOn();
    }

    private void PauseActivateEventHandler()
    {
        if (state != RadioState.Play) return;
        source.Pause();
        state = RadioState.Pause;
    }

    private void PauseDeactivateEventHandler()
    {
        if (state != RadioState.Pause) return;
        source.Resume();
        state = RadioState.Play;
    }

    private void RememberStation()
    {
        if (state is RadioState.Play or RadioState.Pause) device.UpdateTimeStorage();
    }

    private void TuneIn(bool nextStation)
    {
        source.Stop();
        bool hasTracks = device.TryToSetNewRadioStation(nextStation, getRandom: false);
        state = hasTracks ? RadioState.Play : RadioState.Stop;
        if (hasTracks) device.TurnOnNextTrack();
    }
}
