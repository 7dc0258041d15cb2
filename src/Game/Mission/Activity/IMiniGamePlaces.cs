using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

public enum MiniGameKind { Atm, JailEscape, Treadmill }

/// <summary>Knows where a kind of small game can be played, for the quests that start one.</summary>
public interface IMiniGamePlaces : IBean
{
    MiniGameKind Kind { get; }

    (IAdditionalActivityObject Place, IAdditionalActivityParameters Parameters)? FindNearest(Vector3 position);
}
