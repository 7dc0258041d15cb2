using Halyard.Engine.Objects;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Launch.Previews.ShootingRange;

/// <summary>Gives a plate or a dummy of the shooting range the id that shots report.</summary>
public sealed class ShootingRangeTarget : Component, IWithID
{
    public required int ID { get; init; }
}
