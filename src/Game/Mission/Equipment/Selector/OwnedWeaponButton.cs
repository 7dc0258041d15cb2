/*
 * Draws one row of the list of owned weapons: picture, caption, ammunition and tick. The template
 * puts a push button and this visual on one object; Init then fills the row and Refresh updates
 * its two marks. Init has to run before the first Paint, which reads the weapon.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Equipment.Selector;

/// <summary>A weapon in the selector's list of all that the player owns, with a tick if it is equipped.</summary>
public sealed class OwnedWeaponButton : Visual
{
    public static readonly Template Template = new("Owned weapon", thing =>
    {
        thing.Add(new Rectangle()).Size = new(0, 104);
        thing.AddPushButton();
        thing.Add(new OwnedWeaponButton());
    });

    private const float Tail = 24, Words = 164;

    private string ammoText = "";
    private bool isSelected, isEquipped;

    public WeaponInfo Weapon { get; private set; } = null!;

    /// <summary>
    /// Looked up on first use and then kept; it relies on the template having put the push button
    /// on the same object.
    /// </summary>
    public PushButton Button => field ??= Object.Get<PushButton>();

    public void Init(WeaponInfo weapon, string caption, string ammo, Action<string> onClick)
    {
        (Weapon, ammoText, Button.Caption) = (weapon, ammo, caption);
        Button.SetClick(() => onClick(weapon.GetName()));
        Repaint();
    }

    public void Refresh(bool selected, bool equipped)
    {
        Set(ref isSelected, selected);
        Set(ref isEquipped, equipped);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        bool flies = Button.State is ControlState.Focused or ControlState.Pressed;
        var ink = flies ? Palette.Ink : Palette.Cloth;
        // In a row 400 wide, end is 376, and a focused row's flag reaches 376 plus 24 times the
        // arrival value. The caption starts at 164 with room for 164, so it stops at 328, short of
        // the tick around 350.
        float middle = size.Y / 2, end = size.X - Tail;
        // Focus wins over selection, so a selected row in focus shows the focus colour.
        if (flies) paper.Flag(Vector2.Zero, new(end + Tail * Global.Interface.Look.Moves.Arrive(Button.Unfurled), size.Y), Palette.Amber, Tail / size.Y);
        else if (isSelected) paper.Flag(Vector2.Zero, size, Palette.InkRaised, Tail / size.Y);
        WeaponButton.PaintWeapon(paper, Weapon, new(86, middle), 88, ink);
        // In the template's height of 104 the caption sits at 52, or at 35 if the ammunition is
        // written below it at 73.
        Write(paper, Button.Caption, Letters.Lead, new(Words, ammoText.Length > 0 ? middle - 17 : middle), ink, room: end - Words - 48);
        Write(paper, ammoText, Letters.Small, new(Words, middle + 21), flies ? ink : Palette.InkQuiet);
        if (isEquipped) paper.Icon("check", new(end - 26, middle), 28, flies ? ink : Palette.Teal);
    }
}
