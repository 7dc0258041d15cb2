using Halyard.Engine.Maths;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Sounds;

/// <summary>The sounds of the hero's car: it sets the speed of the engine, and plays tyre screeches.</summary>
public sealed class VehicleSoundController(ISoundManager soundManager, CarStatus status, CarPresenter presenter)
{
    private const float ScreechSeconds = 0.05f, ScreechVolume = 0.8f;

    private int screechSoundID = -1;
    private float screech;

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
