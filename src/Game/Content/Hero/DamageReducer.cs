using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <param name="DamageType">The damage of which a part is not felt.</param>
/// <param name="DefaultValue">That part, without any help of clothes and skills.</param>
/// <param name="Stat">Adds to the part, if any.</param>
public readonly record struct DamageReducer(DamageType DamageType, [MinMaxRange(0, 1)] float DefaultValue, Key<StatTypeInfo> Stat = default);
