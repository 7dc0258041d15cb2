/*
 * Draws one modification as a cell that can be pressed. The template gives it a size and a button,
 * Init ties it to a line and row, and the update methods store what Paint reads. Paint works out
 * ground, letters and frame from that state and the button's.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Equipment.Mods;

/// <summary>The cell of one modification, with its icon and level.</summary>
public sealed class ModViewHelper : Visual
{
    public static readonly Vector2 Size = new(164, 156);

    public static readonly Template Template = new("Mod", thing =>
    {
        thing.Add(new Rectangle()).Size = Size;
        thing.AddPushButton();
        thing.Add(new ModViewHelper());
    });

    private string icon = "", progress = "";
    private bool isAvailable, isSelected, isInstalled;

    public int Line { get; private set; }

    public int Row { get; private set; }

    public PushButton Button => field ??= Object.Get<PushButton>();

    public void Init(int line, int row, Action<int, int> onPressAction)
    {
        (Line, Row, Object.Name) = (line, row, $"Mod {line}.{row}");
        Button.SetClick(() => onPressAction(line, row));
    }

    public void UpdateIcon(string name) => Set(ref icon, name);

    public void UpdateProgress(int curLevel, int maxLevel)
    {
        // This flag can flip only when the text below changes too, as from "0/3" to "1/3", so one
        // Set covers both.
        isInstalled = curLevel > 0;
        Set(ref progress, $"{curLevel}/{maxLevel}");
    }

    public void SetAvailable(bool available) => Set(ref isAvailable, available);

    public void SelectionFrameActive(bool state) => Set(ref isSelected, state);

    public override void Paint(IPaper paper, Vector2 size)
    {
        bool flies = Button.State is ControlState.Focused or ControlState.Pressed;
        // The first match wins: an installed modification keeps its dark ground even where its
        // line isn't available.
        var ground = flies ? Palette.Amber : isInstalled ? Palette.Ink : isAvailable ? Palette.ClothFolded : Palette.ClothFolded.Faded(0.4f);
        var letters = isInstalled && !flies ? Palette.Cloth : isAvailable ? Palette.Ink : Palette.Ink.Faded(0.4f);
        if (flies) paper.Flag(Vector2.Zero, size + new Vector2(16 * Moves.Arrive(Button.Unfurled), 0), ground, 0.12f);
        else
        {
            if (isSelected)
            {
                // The frame is a dark plate 9 units beyond each edge under a light one 5 units
                // beyond, which leaves a ring 4 wide. The cell's ground must come after both.
                paper.Plate(new(-9), size + new Vector2(18), Palette.Ink, 15);
                paper.Plate(new(-5), size + new Vector2(10), Palette.Cloth, 13);
            }

            paper.Plate(Vector2.Zero, size, ground);
        }

        paper.Icon(icon, new(size.X / 2, 58), 76, letters);
        paper.Text(progress, Letters.Label, new(size.X / 2, size.Y - 32), letters, TextAlign.Centre);
    }
}
