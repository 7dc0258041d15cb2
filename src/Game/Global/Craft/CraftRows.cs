/*
 * Draws the three kinds of row on the workshop screen: recipe entries, requirements and stock.
 * Each view has a Template that builds its object, an Init that hands the row's values to Set as
 * one tuple, and a Paint that draws from that tuple. The rows look up no game data themselves, so
 * CraftView must call Init again whenever stock, costs or the selection change. The recipe entry
 * also keeps its recipe, which lets the screen tell from the focused row what to show.
 */
using System.Globalization;
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Global.Craft;

/// <summary>An entry of the recipe list, with a sign where it can be made or has been.</summary>
public sealed class CraftRecipeItemView : Visual
{
    public static readonly Template Template = new("Recipe", thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, 94);
        thing.AddPushButton();
        thing.Add(new CraftRecipeItemView());
    });

    private (string Icon, string Sign, bool IsSelected) face = ("", "", false);

    public CraftRecipeInfo? Recipe { get; private set; }
    /// <summary>
    /// Looked up on first use and then kept; the template adds the push button to the same object,
    /// so the lookup finds it.
    /// </summary>
    public PushButton Button => field ??= Object.Get<PushButton>();

    public void Init(CraftRecipeInfo recipe, string title, string icon, string sign, bool isSelected)
    {
        (Recipe, Button.Caption, Object.Name) = (recipe, title, recipe.GetName());
        Button.IsEntry = isSelected;
        Set(ref face, (icon, sign, isSelected));
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // The plate is 10 units shorter than the row, so a row of 94 gets a plate of 84 and
        // neighbouring plates don't touch.
        var plate = size - new Vector2(0, 10);
        var ink = paper.ListEntry(plate, Button, face.IsSelected);
        paper.Prize(face.Icon, new(64, plate.Y / 2), 46);
        // The name starts at 128 and may run to 56 short of the plate's end, which keeps it off
        // the sign, 30 wide and centred 30 from that end.
        paper.EntryName(Button.Caption, new(128, plate.Y / 2 - 2), plate.X - 184, ink, World.Interface);
        if (face.Sign != "") paper.Icon(face.Sign, new(plate.X - 30, plate.Y / 2), 30, ink == Palette.Ink ? ink : Palette.Teal);
    }
}

/// <summary>A required resource of a recipe: the player's stock, the amount, and what his skill saves.</summary>
public sealed class CraftRequirementsView : Visual
{
    public static readonly Template Template = new("Requirement", thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, 52);
        thing.Add(new CraftRequirementsView());
    });

    private (string Name, string Icon, int Have, int FullCost, int Cost) face = ("", "", 0, 1, 1);

    /// <summary>
    /// The saving appears only if the skill lowers the cost: a stock of 3 with costs 10 and 8 gives
    /// "3/8 ( -2 )", and with both costs 8 just "3/8".
    /// </summary>
    public string ValueText => $"{face.Have}/{face.Cost}" + (face.FullCost > face.Cost ? $" ( -{face.FullCost - face.Cost} )" : "");

    public void Init(string name, string icon, int have, int fullCost, int cost) => Set(ref face, (name, icon, have, fullCost, cost));

    public override void Paint(IPaper paper, Vector2 size)
    {
        // The bar takes what is left between these two, the width less 646. The name ends at 400
        // and the figures are at most 214 wide, so each stays 16 clear of the bar.
        const float barFrom = 416, figures = 230;
        float y = size.Y / 2;
        bool isEnough = face.Have >= face.Cost;
        paper.Icon(face.Icon, new(44, y), 54, Palette.Ink);
        Write(paper, face.Name, Letters.Lead, new(104, y), Palette.Ink, room: barFrom - 120);
        // The cast keeps the fraction that integer division would drop, and the Max guards against
        // a cost of zero. The ratio goes above 1 when the stock exceeds the cost, as with 12/8 =
        // 1.5.
        paper.Bar(new(barFrom, y - 8), new(size.X - barFrom - figures, 16), face.Have / (float)Math.Max(1, face.Cost),
            isEnough ? Palette.Teal : Palette.Ink, Palette.ClothFolded);
        Write(paper, ValueText, Letters.Label, new(size.X, y), isEnough ? Palette.TealDeep : Palette.RedDeep, TextAlign.End, figures - 16);
    }
}

/// <summary>The player's stock of one resource.</summary>
public sealed class CraftResourcesView : Visual
{
    public static readonly Template Template = new("Resource", thing =>
    {
        // With no size of its own, the cell grows within its line, unlike the two rows above,
        // which set their height here.
        thing.Add(new Rectangle { Size = Vector2.Zero, Grow = 1 });
        thing.Add(new CraftResourcesView());
    });

    private (string Name, int Count, string Icon) face = ("", 0, "");

    public void Init(string name, int count, string icon) => Set(ref face, (name, count, icon));

    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.Plate(Vector2.Zero, size, Palette.ClothFolded);
        paper.Icon(face.Icon, new(52, 38), 56, Palette.Ink);
        Write(paper, face.Count.ToString(CultureInfo.CurrentCulture), Letters.Label, new(size.X - 16, 38), Palette.Ink, TextAlign.End, size.X - 112);
        Write(paper, face.Name, Letters.Note, new(size.X / 2, size.Y - 20), Palette.Ink, TextAlign.Centre, size.X - 12);
    }
}
