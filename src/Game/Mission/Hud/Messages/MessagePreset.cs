using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Messages;

public enum MessageType
{
    Undefined = 0, Money = 1, HealthPack = 2, Item = 3, Ammo = 4, QuestItem = 5, SitInCar = 6, RadioName = 7, Energy = 8, Experience = 9, Gems = 10,
    Collect = 11, NegativeMoney = 12, Weapon = 13, QuestFailed = 14, Chase = 15, Alarm = 16,
}

/// <summary>The look of a kind of message.</summary>
/// <param name="IsUrgent">
/// Orders, countdowns and warnings have a stream of their own in the upper middle, so that they never wait behind pickups. In a fight it belongs to the warnings.
/// </param>
/// <param name="IsWarning">Whether he has to heed it at once, also in a fight.</param>
/// <param name="Cloth">Colour of the cloth behind it; the usual dark one without.</param>
public readonly record struct MessagePreset(Colour PresetColor, bool IsUrgent = false, bool IsWarning = false, Colour? Cloth = null)
{
    public static MessagePreset Of(MessageType type) => type switch
    {
        MessageType.Money or MessageType.QuestItem => new(Palette.AmberPale),
        MessageType.HealthPack or MessageType.Energy or MessageType.Experience or MessageType.Gems or MessageType.Collect => new(Palette.TealPale),
        MessageType.NegativeMoney => new(Palette.RedPale),
        MessageType.Undefined or MessageType.SitInCar => new(Palette.Cloth, IsUrgent: true),
        MessageType.QuestFailed or MessageType.Chase => new(Palette.RedPale, IsUrgent: true, IsWarning: true),
        MessageType.Alarm => new(Palette.Cloth, IsUrgent: true, IsWarning: true, Palette.RedDeep),
        _ => new(Palette.Cloth),
    };
}
