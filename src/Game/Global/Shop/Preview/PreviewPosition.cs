using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>A camera position of the shop's preview.</summary>
/// <param name="Height">Of the point that it looks at, in metres.</param>
/// <param name="Distance">From that point.</param>
/// <param name="Rise">How far it stands above that point, as a share of its distance.</param>
/// <param name="Turn">Degrees by which the thing is turned away from the camera at rest.</param>
/// <param name="Reach">Metres by which the mannequin steps back, so that what it holds out is in the middle.</param>
/// <param name="Aside">Metres by which the camera stands beside it, which leaves it beside the menu.</param>
public readonly record struct PreviewPosition(float Height, float Distance, float Rise, float Turn, float Reach = 0, float Aside = 0)
{
    private static readonly PreviewPosition Whole = new(0.98f, 3.9f, 0.06f, 16), Back = new(1.2f, 3.1f, 0.06f, 150),
        Scene = new(1.2f, 4.9f, 0.04f, 24);
    private static readonly PreviewPosition Head = new(1.64f, 1.55f, 0.02f, 22), Wrist = new(1.5f, 1.05f, 0.05f, 58, 0.28f);
    private static readonly PreviewPosition Armed = new(1.38f, 2.5f, 0.05f, -58, 0.24f), LongArmed = new(1.3f, 3.3f, 0.05f, -50, 0.22f);

    /// <summary>The position for the main menu: the hero beside its column, with the street behind him.</summary>
    public static PreviewPosition MainMenu => new(1.3f, 5.4f, 0.03f, 14, Aside: 0.75f);

    /// <summary>The position for a dance between the menu's column and a sheet on the far side, also in a narrow window.</summary>
    public static PreviewPosition Dance => MainMenu with { Aside = 0.1f };

    /// <summary>The position for an item on the mannequin.</summary>
    public static PreviewPosition Of(ShopItemInfo? item) => item switch
    {
        { ShopPreviewVfx: ShopTimeLineType.ShopGlider } => Scene with { Height = 2.2f, Distance = 9.5f, Rise = 0.08f },
        { ShopPreviewVfx: not (ShopTimeLineType.None or ShopTimeLineType.Dance) } => Scene,
        SupportItemInfo or SkateBoardInfo => Back,
        ClothesInfo { OccupiedSlots: [ClothesSlot.Hat or ClothesSlot.Face or ClothesSlot.Mask or ClothesSlot.Glass, ..] } => Head,
        ClothesInfo { OccupiedSlots: [ClothesSlot.RightBracelet, ..] } => Wrist with { Turn = -Wrist.Turn },
        ClothesInfo { ShopCategory: ShopCategory.Accessory } => Wrist,
        MeleeWeaponInfo or { ShopCategory: ShopCategory.Launcher or ShopCategory.MachineGun } => LongArmed,
        { ShopCategory: ShopCategory.Pistols } => Armed with { Reach = 0.38f },
        WeaponInfo { ShopPreviewVfx: ShopTimeLineType.None } => Armed,
        _ => Whole,
    };

    /// <summary>The position for a model by itself, which fits between column and banner however it is rotated.</summary>
    /// <param name="isLong">Best seen from the side.</param>
    public static PreviewPosition Around(Vector3 size, float height, bool isLong)
        => new(height, Math.Max(size.Flat().Length() * 2.5f, size.Y * 3.2f), isLong ? 0.13f : 0.2f, isLong ? 42 : 24);

    public PreviewPosition Scaled(float size) => this with { Height = Height * size, Distance = Distance * size, Aside = Aside * size };

    public PreviewPosition Toward(PreviewPosition other, float share)
        => new(float.Lerp(Height, other.Height, share), float.Lerp(Distance, other.Distance, share), float.Lerp(Rise, other.Rise, share), other.Turn,
            Aside: float.Lerp(Aside, other.Aside, share));
}
