using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.StandIns;

/// <summary>Uses up what the hero carries.</summary>
public interface IInventoryManager : IBean
{
    /// <summary>False if there is none, or if the player wants to decide for himself.</summary>
    bool UseExtraUsable(string usableId);
}

public interface IMedKitHolder : IBean
{
    float GetInstantlyRestoredHP();

    /// <summary>A kit still does its work.</summary>
    bool IsRegenActive();
}

/// <summary>The hero carries nothing that he could use.</summary>
public sealed class EmptyPockets : Component, IInventoryManager, IMedKitHolder
{
    public bool UseExtraUsable(string usableId) => false;

    public float GetInstantlyRestoredHP() => 0;

    public bool IsRegenActive() => false;
}
