using Halyard.Engine.Maths;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Sounds;

/// <summary>The sounds of the hero's car: it starts the engine, sets its speed, and plays tyre screeches.</summary>
public sealed class VehicleSoundController
{
    private const float ScreechSeconds = 0.05f, ScreechVolume = 0.8f;

    private readonly ISoundManager soundManager;
    private readonly CarStatus status;
    private readonly CarPresenter presenter;
    private int screechSoundID = -1;
    private float screech;

    public VehicleSoundController(VehicleDepot depot, CarStatus status, CarPresenter presenter)
    {
        (soundManager, this.status, this.presenter) = (depot.Sounds, status, presenter);
        if (status.Info.CarSound.IsNone) return;
        status.CarSoundController ??= new(presenter.Transform, soundManager, playerModOn: true, depot.Database.GetInfo(status.Info.CarSound));
        status.CarSoundController.SetPlayerMod(true, fast: false);
        status.CarSoundController.EngineStartup(fast: false);
    }

    public void Process(float deltaTime)
    {
        status.CarSoundController?.SetRpmPercentage(presenter.Vehicle.GetTargetEnginePitch());
        screech += (presenter.Vehicle.GetWheelScreechAmount() - screech) * Numbers.Approach(ScreechSeconds, deltaTime);
        if (screech < 0.01f)
        {
            StopScreechSound();
            return;
        }
        if (screechSoundID < 0) screechSoundID = soundManager.Play(status.CarInfo.BrakeSound, presenter.Transform, 0);
        soundManager.SetParams(screechSoundID, ScreechVolume * screech, 0.75f + 0.25f * screech);
    }

    /// <summary>Lets go of the sound. The engine idles on for whoever holds the car next.</summary>
    public void Stop()
    {
        StopScreechSound();
        status.CarSoundController?.SetRpmPercentage(0);
        status.CarSoundController?.SetPlayerMod(false, fast: false);
    }

    private void StopScreechSound()
    {
        if (screechSoundID >= 0) soundManager.Stop(screechSoundID);
        screechSoundID = -1;
    }
}
