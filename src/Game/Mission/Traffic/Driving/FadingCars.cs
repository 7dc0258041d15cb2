using System.Numerics;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>
/// The sound of cars that were taken off the street behind the player's back. It drives on as they did and fades, or each would fall silent just as it passes him.
/// </summary>
internal sealed class FadingCars(ISoundManager soundManager)
{
    private const float Seconds = 3;

    private readonly List<Fading> cars = [];

    private readonly record struct Fading(int Sound, float Volume, Vector3 Position, Vector3 Velocity, float Left);

    /// <summary>Takes over the sound of a car that is about to go.</summary>
    public void Add(TrafficCar car)
    {
        if (((CarStatus)car.Status).CarSoundController?.LetGo() is { Playback: >= 0 } sound)
            cars.Add(new(sound.Playback, sound.Volume, car.Transform.Position, car.Transform.Forward * car.Velocity, Seconds));
    }

    /// <summary>Advances by one frame.</summary>
    public void Update(float delta)
    {
        for (int i = cars.Count - 1; i >= 0; i--)
        {
            var car = cars[i];
            car = cars[i] = car with { Position = car.Position + car.Velocity * delta, Left = car.Left - delta };
            soundManager.SetPosition(car.Sound, car.Position);
            soundManager.SetVolume(car.Sound, car.Volume * MathF.Max(0, car.Left / Seconds));
            if (car.Left > 0) continue;
            soundManager.Stop(car.Sound);
            cars.RemoveAt(i);
        }
    }
}
