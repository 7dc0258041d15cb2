using Halyard.Engine.Development;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Hud;

/// <summary>Shows parts of the HUD whose trigger is hard to set up.</summary>
internal sealed class HudCheat()
    : Cheat("hud", "all | drowning | rusting | wind SPEED | radar on|off | blood on|off | crosshair on|off: shows or hides parts of the HUD")
{
    protected override string Do(CommandWords words)
    {
        var view = Find<ICommonGameView>();
        switch (words[0])
        {
            case "all": ShowAll(view, Find<ICommonGameUIController>()); break;
            case "drowning": Find<INotification>().CreateNotification(SituationType.Drowning, "PlayerDrowningKey", [], 0); break;
            case "rusting": Find<INotification>().CreateNotification(SituationType.Rusting, "PlayerRustingKey", [], 0); break;
            case "wind": Find<ICommonGameUIController>().RefreshAirEffect(words.Number(1)); break;
            case "radar": view.SetActiveUnderwaterRadar(IsOn(words, 1)); break;
            case "blood": ShowBlood(view, IsOn(words, 1)); break;
            case "crosshair": ShowAim(IsOn(words, 1)); break;
            default: throw new CommandException($"The HUD has no \"{words[0]}\".");
        }
        return "";
    }

    /// <summary>Switches blood on the screen's edge and where somebody is hit.</summary>
    private void ShowBlood(ICommonGameView view, bool isShown)
    {
        view.BloodToggle(isShown);
        Find<IVFXManager>().HideBlood(!isShown);
    }

    private void ShowAim(bool isShown)
    {
        Find<IDefaultView>().CheatToggleCrossHair(isShown);
        foreach (var panel in SceneContext.Instance.GetBeans<IVehicleView>()) panel.CheatCrossHairToggle(isShown);
    }

    /// <summary>Shows everything that the HUD can show at once, to see that nothing covers anything.</summary>
    private void ShowAll(ICommonGameView view, ICommonGameUIController hud)
    {
        hud.SetQuestZoneTimer(12);
        hud.ToggleKillsCounter(true);
        hud.UpdateQuestKillsInfo("7/12");
        hud.UpdateQuestVehicleDistanceView(new(70, 90, 10));
        view.ChangeBrawlScore(1250, 5, 4800);
        hud.ShowBrawlMessage("x3");
        view.OpenPhonePanel(null, "Dot Hawser");
        view.ActivateTip(TipType.Heal);
        hud.CreateInGameMessage("+30", MessageType.Ammo, "ammo");
        hud.CreateInGameLocalisationMessage(WorldLimit.Warning, MessageType.Chase);
        (InputType, string, float)[] abilities
            = [(InputType.Ability1, "kick", 1), (InputType.Ability2, "hook", 0.4f), (InputType.Ability3, "stomp", 0)];
        foreach (var (type, icon, ready) in abilities)
        {
            hud.ToggleAbilityButtons(type, true);
            hud.ChangeAbilityButtonSprite(type, icon);
            hud.ToggleAbilityCooldown(type, ready);
        }
        Find<INotification>().CreateNotification(SituationType.Burning, "BurningDescription", [], 8);
        Find<IDefaultUIController>().SetWeaponHeat(0.85f, 0.7f, false, "x2");
        Find<IDefaultUIController>().ActivateHitMark(isCritical: true);

        var hero = Find<IPlayerManager>().GetPlayerTransform();
        var marks = Find<ITargetMarkManager>();
        marks.UpdateSetDefaultTargetPoint(hero.ToWorld(new(-25, 2, 240)));
        marks.SetTarget(TargetMarkType.EnemyTarget, -2, hero.ToWorld(new(-7, 2, 14)));
        marks.SetTarget(TargetMarkType.HealthBarMark, -3, hero.ToWorld(new(6, 2, 16)));
        marks.UpdateHealthBar(-3, 0.35f);
    }
}
