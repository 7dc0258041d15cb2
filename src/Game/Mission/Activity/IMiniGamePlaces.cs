using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

public enum MiniGameKind { Atm, JailEscape, Treadmill }

/// <summary>Finds the places of a kind of mini-game, for the quests that start one.</summary>
public interface IMiniGamePlaces : IBean
{
    MiniGameKind Kind { get; }

    (IAdditionalActivityObject Place, IAdditionalActivityParameters Parameters)? FindNearest(Vector3 position);
}
