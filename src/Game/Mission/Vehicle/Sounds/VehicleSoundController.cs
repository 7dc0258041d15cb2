using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Sounds;

/// <summary>The sounds of the hero's car: it sets the speed of the engine, and plays the roar of speed and tyre screeches.</summary>
public sealed class VehicleSoundController(ISoundManager soundManager, CarStatus status, CarPresenter presenter)
{
    private const float ScreechSeconds = 0.05f, ScreechVolume = 0.8f;

    /// <summary>Metres a second at which tyres and wind are loudest, and what is left of them in the air.</summary>
    private const float FullRoar = 42, AirborneRoar = 0.6f;

    /// <summary>Seconds within which another change of gear is not heard, as when spinning wheels make the gearbox hunt.</summary>
    private const float ShiftPause = 0.6f;

    /// <summary>Tyres and wind, which grow with the square of the speed.</summary>
    private static readonly CarSound.Data Roar = new(VehicleSounds.Roar,
        VolumeCurve: new(new CurveKey(0, 0), new CurveKey(FullRoar, 1, InTangent: 2 / FullRoar)), PitchCurve: Curve.Lines((0, 0.75f), (FullRoar, 1.1f)));

    /// <summary>Metres a second at which its engine is loudest: a tank never gets to the speed of a car.</summary>
    private readonly float fullSpeed = Math.Clamp(status.Info.SpeedLimitAt(0) / CarDriver.MsecToKmh, 1, FullRoar);

    private readonly SoundLayers roar = new(soundManager, [Roar]);
    private int screechSoundID = -1;
    private float screech, sinceShift;
    private int lastGear = presenter.Vehicle.Gearbox.CurrentGear;

    public void Process(float deltaTime)
    {
        status.CarSoundController?.SetRpmPercentage(presenter.Vehicle.GetTargetEnginePitch());
        status.CarSoundController?.SetLoad(presenter.Vehicle.EngineLoad);
        status.CarSoundController?.SetHaste(presenter.Vehicle.Preset.Gearbox.IsPedalled ? 1 : MathF.Min(1, presenter.Vehicle.VelocityMagnitude / fullSpeed));
        sinceShift += deltaTime;
        Shift(presenter.Vehicle);
        roar.Play(presenter.Transform, presenter.Vehicle.VelocityMagnitude, presenter.Vehicle.GroundedWheels > 0 ? 1 : AirborneRoar);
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
        roar.Stop();
        status.CarSoundController?.SetRpmPercentage(0);
        status.CarSoundController?.SetPlayerMod(false, fast: false);
    }

    /// <summary>Lets a change between two gears ahead be heard while the engine pulls. Who brakes hears it by the note alone.</summary>
    private void Shift(CarVehicleParent car)
    {
        int gear = car.Gearbox.CurrentGear;
        if (gear == lastGear) return;
        bool isAhead = car.Gearbox.Gears[gear].Ratio > 0 && car.Gearbox.Gears[lastGear].Ratio > 0;
        if (isAhead && car.EngineLoad > 0 && sinceShift > ShiftPause && !car.Preset.Gearbox.IsPedalled)
        {
            sinceShift = 0;
            soundManager.Play(VehicleSounds.Shift, 0);
            status.CarSoundController?.Release();
        }
        lastGear = gear;
    }

    private void StopScreechSound()
    {
        if (screechSoundID >= 0) soundManager.Stop(screechSoundID);
        screechSoundID = -1;
    }
}
