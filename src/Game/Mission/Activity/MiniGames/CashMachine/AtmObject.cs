using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>The interaction point of a cash machine.</summary>
public interface IAtmObject : IAdditionalActivityObject
{
    /// <summary>Where the machine stands among the props.</summary>
    Vector3 Machine { get; }

    /// <summary>Where its user stands, with the keys below his hands.</summary>
    Standpoint AtKeys { get; }
}

public sealed class AtmObject : ActivityObject, IAtmObject
{
    private const float Ahead = 0.95f, ToKeys = 0.80f;

    public required Vector3 Machine { get; init; }

    public Standpoint AtKeys => new(Machine - Transform.Forward * ToKeys, Transform.Rotation);

    /// <summary>Position in front of the machine, where one waits for it.</summary>
    public static Vector3 Before(Standpoint machine) => machine.Position + Vector3.Transform(Vector3.UnitZ, machine.Rotation) * Ahead;

    /// <param name="point">Is put before the machine.</param>
    /// <param name="machine">Its foot, and where it looks.</param>
    public static void AddTo(SceneObject point, Standpoint machine)
    {
        point.Transform.Place(Before(machine), machine.Rotation * Rotations.Yaw(180));
        point.Add(new AtmObject { Machine = machine.Position, OfferDescription = new("money", "Hack the cash machine"),
            ActivateRadius = 1.8f, VisualTemplate = QuestMarkers.CashMachine });
    }
}
