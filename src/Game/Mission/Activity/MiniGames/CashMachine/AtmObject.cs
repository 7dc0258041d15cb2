using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Markers;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>The spot before a cash machine.</summary>
public interface IAtmObject : IAdditionalActivityObject
{
    /// <summary>Where the machine stands among the props.</summary>
    Vector3 Machine { get; }
}

public sealed class AtmObject : ActivityObject, IAtmObject
{
    private const float Ahead = 0.95f;

    public required Vector3 Machine { get; init; }

    /// <summary>Where its user stands.</summary>
    public static Vector3 Before(Standpoint machine) => machine.Position + Vector3.Transform(Vector3.UnitZ, machine.Rotation) * Ahead;

    /// <param name="point">Is put before the machine.</param>
    /// <param name="machine">Its foot, and where it looks.</param>
    public static void AddTo(SceneObject point, Standpoint machine)
    {
        point.Transform.Position = Before(machine);
        point.Add(new AtmObject { Machine = machine.Position, OfferDescription = new("money", "Hack the cash machine"), ActivateRadius = 1.8f, VisualTemplate = QuestMarkers.CashMachine });
    }
}
