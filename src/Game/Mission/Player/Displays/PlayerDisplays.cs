using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Lays out the hero's status displays: his health at the lower left, his weapon at the lower right, news at the upper right.</summary>
public static class PlayerDisplays
{
    /// <summary>Size of the bars, which are as wide as the map above them.</summary>
    public const float VitalsWidth = 236, VitalHeight = 26;

    private const float RingSize = 68, RingGap = 8;
    private const float NewsWidth = 700, NewsHeight = 52;

    /// <summary>Distance from the lower edge of the screen that clears the signs of the control panel, also with the large keys of a gamepad.</summary>
    private const float AboveSigns = 362;

    /// <summary>Height of the lower right corner that the displays take, up to the count of parachutes.</summary>
    public const float EquipmentHeight = AboveSigns + NewsHeight;

    public static void AddTo(SceneObject screen)
    {
        AddBars(screen);
        AddRings(screen);
        AddNews(screen);
        AddEquipment(screen);
    }

    private static void AddBars(SceneObject screen)
    {
        var bars = screen.AddColumn("Bars").Place(Spot.LowerLeft, Metrics.Margin, 12, VitalsWidth, 4 * VitalHeight).Object;
        AddVitals(bars, new(VitalsWidth, VitalHeight), isReserve => new VitalBar { Thickness = isReserve ? 6 : 14 });
        screen.Add(new DeviceSwitch { Thing = bars, IsForFingers = false });
    }

    /// <summary>Adds the vitals as rings for touch screens, which are small: a thin bar is lost on them.</summary>
    private static void AddRings(SceneObject screen)
    {
        var rings = screen.AddLine("Rings", RingGap).Place(Spot.LowerLeft, Metrics.Margin, 16, 5 * (RingSize + RingGap), RingSize).Object;
        AddVitals(rings, new(RingSize), _ => new VitalRing());
        screen.Add(new DeviceSwitch { Thing = rings, IsForFingers = true });
    }

    /// <param name="makeGauge">Is told whether it is for something that comes back by itself.</param>
    private static void AddVitals(SceneObject vitals, Vector2 size, Func<bool, VitalGauge> makeGauge)
    {
        Add("health", new PlayerHPSliderDisplay());
        Add("armour", new PlayerArmorSliderDisplay());
        Add("car", new PlayerCarHPSliderDisplay());
        Add("stamina", new PlayerStaminaSliderDisplay());
        Add("breath", new PlayerBreathSliderDisplay());

        void Add(string icon, VitalDisplay display)
        {
            var area = vitals.AddArea(icon);
            area.Size = size;
            var gauge = area.Object.Add(makeGauge(display is ReserveDisplay));
            (gauge.Icon, gauge.ShowsLoss) = (icon, display is not ReserveDisplay);
            Visitor.AddTo(area.Object);
            area.Object.Add(display);
        }
    }

    private static void AddEquipment(SceneObject screen)
    {
        var weapon = screen.AddArea("Weapon").Place(Spot.LowerRight, Metrics.Margin, Metrics.Margin - 16, 420, 84).Object;
        weapon.Add(new WeaponLook());
        weapon.Add(new PlayerWeaponDisplay());
        Visitor.AddTo(weapon);

        var support = screen.AddArea("Support").Place(Spot.LowerRight, Metrics.Margin, AboveSigns, 160, NewsHeight).Object;
        support.Add(new AmountLook { Icon = "parachute", Colour = Palette.Cloth, IconSize = 42 });
        support.Add(new PlayerEquipmentSupportItemDisplay());
        Visitor.AddTo(support);
    }

    /// <summary>Adds the news on money, stars and experience. Money keeps the first line to itself, so that stars stay where they are.</summary>
    private static void AddNews(SceneObject screen)
    {
        var money = screen.AddArea("Money").Place(Spot.UpperRight, Metrics.Margin, 58, NewsWidth, NewsHeight);
        AddAmount(money, CurrencyInfo.Money, "money", Palette.Amber);
        var column = screen.AddColumn("News").Place(Spot.UpperRight, Metrics.Margin, 58 + NewsHeight, NewsWidth, 3 * NewsHeight).Object;
        var stars = AddNewsLine(column, "Stars");
        stars.Add(new StarsLook());
        stars.Add(new PlayerPoliceAggroDisplay());
        Visitor.AddTo(stars);
        AddAmount(AddNewsLine(column, "Gems").Get<Rectangle>(), CurrencyInfo.Gems, "gem", Palette.Teal);
        var experience = AddNewsLine(column, "Experience");
        experience.Add(new ExperienceLook());
        experience.Add(new PlayerExperienceSliderDisplay());
        Visitor.AddTo(experience);
    }

    private static SceneObject AddNewsLine(SceneObject column, string name)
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
