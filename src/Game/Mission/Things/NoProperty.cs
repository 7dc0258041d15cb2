/*
 * Answers for a mission without properties: lists are empty, purchases and teleports are refused,
 * and incomes add up to zero.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Things;

/// <summary>The hero owns no house.</summary>
public sealed class NoProperty : Component, IStandIn, IPropertyManager
{
    public IReadOnlyList<Vector3> PropertyEntrancesCoords => [];

    public void ForceUpdatePropertyForManage() { }

    public PropertyMapInfo? GetPropertyInfoForMap(int id) => null;

    /// <summary>
    /// Throws for every id, as none has a price; GetPropertyInfoForMap answers null instead.
    /// </summary>
    public int GetPropertyPrice(int id) => throw new ArgumentException("Unknown property id", nameof(id));

    public bool BuyProperty(int id) => false;

    public int GetAllIncomes() => 0;

    public bool AbleToWatchAds() => false;

    public void RushPropertyIncomeTimer() { }

    public bool TeleportPlayerToProperty(int id) => false;
}
