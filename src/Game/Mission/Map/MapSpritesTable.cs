/*
 * Indexes the marker looks by type, and derives from the same list which types answer a click and
 * which belong to each filter of the map screen.
 */
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Map;

/// <summary>The looks of all kinds of markers.</summary>
public sealed class MapSpritesTable(IReadOnlyList<MapSpritePack> mapSpritesPack)
{
    /// <summary>
    /// Throws on a second pack of the same type, so each type can have only one record.
    /// </summary>
    private readonly Dictionary<MapIconType, MapSpritePack> byType = mapSpritesPack.ToDictionary(pack => pack.Type);

    public MapSpritePack GetSpriteByType(MapIconType type)
        => byType.GetValueOrDefault(type) ?? throw new ArgumentException($"Can not find map sprite type '{type}'", nameof(type));

    public HashSet<MapIconType> GetAllowedToClickIconTypes() => [.. mapSpritesPack.Where(pack => pack.AllowToClickButton).Select(pack => pack.Type)];

    /// <summary>
    /// A filter that no pack names still gets an empty array; a pack naming several filters appears
    /// under each.
    /// </summary>
    public Dictionary<IconSortButtonType, MapIconType[]> GetSortTypeToIconsType()
        => Enum.GetValues<IconSortButtonType>().ToDictionary(
            group => group, group => mapSpritesPack.Where(pack => pack.SortButtonTypes.Contains(group)).Select(pack => pack.Type).ToArray());
}
