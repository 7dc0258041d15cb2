using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Map;

public enum SpriteState { None = 0, Icon = 10, Arrow = 20, HighlightedIcon = 30, Unique = 40, ZoomedIcon = 50 }

/// <summary>The filters of the map screen.</summary>
public enum IconSortButtonType
{
    BoughtProperty = 0, MainQuest = 1, AllQuests = 2, NotBoughtProperty = 3, AllMap = 4, MetroStations = 5, FarmQuests = 6,
}

public enum MapSpriteShape
{
    /// <summary>An icon on a plate: a place.</summary>
    Plate,

    /// <summary>An icon on a flag: something to do.</summary>
    Flag,

    /// <summary>The icon alone: something that moves.</summary>
    Bare,

    Dot,
}

/// <summary>Look and behaviour of one <see cref="MapIconType"/>, as in the record "Map/RedDot". All its states are drawn from it.</summary>
[Database("map-icons", "MapIcon")]
public sealed class MapSpritePack : ContentInfo
{
    private const string Prefix = "Map/";

    private MapIconType? type;

    public MapIconType Type => type ??= Enum.Parse<MapIconType>(GetName()[Prefix.Length..]);

    public MapSpriteShape Shape { get; init; }

    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; init; } = "";

    /// <summary>Text in place of an icon, as for a rank.</summary>
    public string Letter { get; init; } = "";

    public Dye Dye { get; init; }

    /// <summary>Shown in turn, each for <see cref="ExtraColorChangeDelay"/> seconds.</summary>
    public Dye[] ExtraColors { get; init; } = [];

    public float ExtraColorChangeDelay { get; init; }

    /// <summary>Whether the icon turns with its mark.</summary>
    public bool CanRotate { get; init; }

    /// <summary>Extra size, as a share of the usual one.</summary>
    public float AdditionalSizeFactor { get; init; }

    /// <summary>Whether the mark stays at the rim of the mini-map while it is out of sight.</summary>
    public bool ArrowWhenOffscreen { get; init; }

    /// <summary>Shrinks to a dot in the widest view.</summary>
    public bool HasZoomedIcon { get; init; }

    /// <summary>Drawing order: higher ones are drawn over lower ones.</summary>
    [MinMaxRange(0, MapChart.HighestOrder)]
    public int OrderValue { get; init; }

    public IconSortButtonType[] SortButtonTypes { get; init; } = [];

    public bool AllowToClickButton { get; init; }

    public MapInfoType InfoType { get; init; }
}
