/*
 * Provides the part that the cards of the map banner have in common: an icon or a picture, a name
 * and a description, with helpers for rows and the route button. Derived panels add their own
 * content below this in their constructors, so the order of those calls is the order on the card.
 * RepaintPanel fills and opens a card, and ClosePanel only hides it, leaving the old content until
 * the next repaint. BannerPicture and InfoRow are the visuals that draw the picture and the rows.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Shop.Screen;
using Halyard.Game.Mission.Map.Screen;

namespace Halyard.Game.Mission.Map.Panels;

/// <summary>The base of panels with details of one kind of marker. It is closed at first.</summary>
public abstract class BaseMapInfoPanel
{
    private readonly FlagIcon iconImage;
    private readonly BannerPicture picture;
    private readonly Label nameText, descriptionText;

    protected BaseMapInfoPanel(SceneObject banner, string name)
    {
        Root = banner.AddColumn(name, spacing: 14).Fit(width: false).Object;
        Root.IsActive = false;
        iconImage = Root.AddGap(68).Object.Add(new FlagIcon { IsCentred = false, Colour = Palette.Amber });
        picture = Root.AddGap(BannerPicture.Height).Object.Add(new BannerPicture());
        nameText = Root.AddLabel("Name", "", Letters.Figure, Palette.Ink, wraps: true);
        descriptionText = Root.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet, wraps: true);
    }

    public SceneObject Root { get; }

    /// <summary>
    /// Can only be set; RepaintPanel still fills in the text while the label is hidden.
    /// </summary>
    protected bool HasDescription { set => descriptionText.Object.IsActive = value; }

    /// <summary>
    /// Overrides call this first, since it opens Root and fills the head before they add their own
    /// details.
    /// </summary>
    public virtual void RepaintPanel(IBaseMapInfo info)
    {
        (Root.IsActive, nameText.Text, descriptionText.Text) = (true, info.Name, info.Description);
        // The sprite name decides which of the two visuals is shown. Both get the name, but only
        // one is active.
        bool isPicture = IPaper.IsPicture(info.IconSprite);
        (iconImage.Object.IsActive, picture.Object.IsActive) = (!isPicture, isPicture);
        iconImage.Icon = picture.Name = info.IconSprite;
    }

    public virtual void ClosePanel() => Root.IsActive = false;

    /// <summary>
    /// Does nothing for cards without a quest, so a caller need not know the kind of panel. The
    /// default of canGiveUp applies to calls through this type, though the override declares none.
    /// </summary>
    public virtual void ViewQuestButtons(bool hasQuest, bool canGiveUp = true) { }

    /// <summary>Moves the focus to the first button that works.</summary>
    public void TakeFocus() => Root.AllBelow<PushButton>().FirstOrDefault(button => button.IsUsable)?.TakeFocus();

    /// <summary>Adds the button for a route to the chosen mark.</summary>
    protected SceneObject AddWayButton(Func<IMapUIController> controller)
        => Root.AddButton("ShowWay", "Show the way", () => controller().ShowWayClicked(), isOnCloth: true).Object;

    /// <summary>
    /// With an empty key there is no label, which leaves the space from 44 onwards free for the
    /// row's Words. The right margin of 130 keeps a label clear of the figure.
    /// </summary>
    protected static InfoRow AddRow(SceneObject parent, string icon, string key = "")
    {
        var row = parent.AddGap(44).Object;
        if (key.Length > 0) Sewing.AreaOf(row.AddLabel("What", key, Letters.Body, Palette.Ink)).Fill(left: 44, top: 6, right: 130);
        return row.Add(new InfoRow { Icon = icon });
    }
}

/// <summary>Fills the head of a banner with a picture.</summary>
public sealed class BannerPicture : Visual
{
    public const float Height = 190;

    /// <summary>Margins of a banner beside and above its content.</summary>
    public const float BannerSide = 40, BannerTop = 64;

    /// <summary>Width by height.</summary>
    private const float PictureShape = 1.5f;

    /// <summary>
    /// 190 + 64 = 254: the picture also covers the margin above its own area.
    /// </summary>
    private const float Bleed = Height + BannerTop;

    public string Name { get; set => Set(ref field, value); } = "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        // With a size of 400 by 190 the clip runs from -40 to 440 and from -64 to 190. The picture
        // is centred at 63 and drawn at 480 / 1.5 = 320, so the clip cuts off what exceeds the
        // height of 254.
        float left = -BannerSide, right = size.X + BannerSide;
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([new(left, size.Y - Bleed), new(right, size.Y - Bleed), new(right, size.Y), new(left, size.Y)]);
        paper.Icon(Name, new(size.X / 2, size.Y - Bleed / 2), (right - left) / PictureShape, Colour.White);
        paper.Leave();
    }
}

/// <summary>A row of a banner: icons at its start, a number at its end.</summary>
public sealed class InfoRow : Visual
{
    public string Icon { get; set => Set(ref field, value); } = "";

    public int IconCount { get; set; } = 1;

    public Colour IconColour { get; set => Set(ref field, value); } = Palette.Ink;

    /// <summary>Text after the icon, shown as it is.</summary>
    public string Words { get; set => Set(ref field, value); } = "";

    public string Figure { get; set => Set(ref field, value); } = "";

    /// <summary>Shown at the end as in the shop.</summary>
    public WeaponTier Tier { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float y = size.Y / 2 + 3;
        // Lies 4 above the row, in the middle of the spacing of 8 between rows.
        paper.Line(new(0, -4), new(size.X, -4), Palette.ClothFolded, 2);
        // Three icons are centred at 15, 49 and 83, which leaves 4 between them.
        for (int i = 0; i < IconCount; i++) paper.Icon(Icon, new(15 + i * 34, y), 30, IconColour);
        // The figure is written first because its width limits the words. In a row 400 wide, a
        // figure of 60 puts the end at 340; the words start at 44 with room for 284, so they stop
        // at 328, 12 short of the figure.
        float end = size.X - Write(paper, Figure, Letters.Label, new(size.X, y), Palette.Ink, TextAlign.End);
        Write(paper, Words, Letters.Body, new(44, y), Palette.Ink, room: end - 56);
        if (Tier != WeaponTier.NoneTier) TierPennants.Paint(paper, new(size.X - TierPennants.Width, y - TierPennants.Height / 2), Tier);
    }
}
