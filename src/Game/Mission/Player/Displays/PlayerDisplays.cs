using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>
/// Puts the displays of the hero into the corners of the screen: his health to the lower left, his weapon to the lower right, news to the
/// upper right.
/// </summary>
public static class PlayerDisplays
{
    /// <summary>As broad as the map, below which they stand.</summary>
    private const float VitalsWidth = 236, VitalHeight = 26;

    private const float NewsWidth = 700, NewsHeight = 52;

    public static void AddTo(SceneObject screen)
    {
        AddVitals(screen);
        AddNews(screen);
        var weapon = screen.AddArea("Weapon").Place(Spot.LowerRight, Metrics.Margin, Metrics.Margin - 16, 420, 84);
        weapon.Object.Add(new WeaponLook());
        weapon.Object.Add(new PlayerWeaponDisplay());
        Visitor.AddTo(weapon.Object);
        var crosshair = screen.AddArea("Crosshair").Place(Spot.Middle, 0, 0, 64, 64);
        crosshair.Object.Add(new Crosshair());
        screen.Add(new PlayerAimDisplay { Crosshair = Visitor.AddTo(crosshair.Object) });
    }

    private static void AddVitals(SceneObject screen)
    {
        var vitals = screen.AddColumn("Vitals").Place(Spot.LowerLeft, Metrics.Margin, 12, VitalsWidth, 4 * VitalHeight).Object;
        AddVital(vitals, "Health", new() { Icon = "health", ShowsLoss = true }).Add(new PlayerHPSliderDisplay());
        var armour = AddVital(vitals, "Armour", new() { Icon = "armour", ShowsLoss = true, Colour = Palette.Blue }, isVisitor: true);
        armour.Add(new PlayerArmorSliderDisplay());
        AddVital(vitals, "Car", new() { Icon = "car", ShowsLoss = true }, isVisitor: true).Add(new PlayerCarHPSliderDisplay());
        var stamina = AddVital(vitals, "Stamina", new() { Icon = "stamina", Thickness = 6, Colour = Palette.Amber }, isVisitor: true);
        stamina.Add(new Blinker(Palette.Amber, Palette.Red));
        stamina.Add(new PlayerStaminaSliderDisplay());
        var breath = AddVital(vitals, "Breath", new() { Icon = "breath", Thickness = 6, Colour = Palette.Blue }, isVisitor: true);
        breath.Add(new Blinker(Palette.Blue, Palette.Red));
        breath.Add(new PlayerBreathSliderDisplay());
    }

    private static SceneObject AddVital(SceneObject vitals, string name, VitalBar bar, bool isVisitor = false)
    {
        var row = vitals.AddArea(name);
        row.Size = new(VitalsWidth, VitalHeight);
        row.Object.Add(bar);
        if (isVisitor) Visitor.AddTo(row.Object);
        return row.Object;
    }

    /// <summary>Money keeps the first line to itself, so that stars stay where they are when it comes and goes.</summary>
    private static void AddNews(SceneObject screen)
    {
        var money = screen.AddArea("Money").Place(Spot.UpperRight, Metrics.Margin, 58, NewsWidth, NewsHeight);
        AddAmount(money, CurrencyInfo.Money, "money", Palette.Amber);
        var column = screen.AddColumn("News").Place(Spot.UpperRight, Metrics.Margin, 58 + NewsHeight, NewsWidth, 3 * NewsHeight).Object;
        var stars = AddLine(column, "Stars");
        stars.Add(new StarsLook());
        stars.Add(new PlayerPoliceAggroDisplay());
        Visitor.AddTo(stars);
        AddAmount(AddLine(column, "Gems").Get<Rectangle>(), CurrencyInfo.Gems, "gem", Palette.Teal);
        var experience = AddLine(column, "Experience");
        experience.Add(new ExperienceLook());
        experience.Add(new PlayerExperienceSliderDisplay());
        Visitor.AddTo(experience);
    }

    private static SceneObject AddLine(SceneObject column, string name)
    {
        var line = column.AddArea(name);
        line.Size = new(NewsWidth, NewsHeight);
        return line.Object;
    }

    private static void AddAmount(Rectangle line, string item, string icon, Colour colour)
    {
        line.Object.Add(new AmountLook { Icon = icon, Colour = colour });
        line.Object.Add(new PlayerEquipmentItemDisplay { ItemType = item });
        Visitor.AddTo(line.Object);
    }
}
