using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Tutorial.Agents;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Equipment.Selector;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Quest.Teaching;

/// <summary>The tutorial agents for controls in play. They are on the HUD, so their hints show while it does.</summary>
internal static class PlayAgents
{
    private const float SteeringSeconds = 1;

    public static void AddTo(MissionSetup mission)
    {
        var hud = mission.Screens.FindNamed(MissionCanvas.Common)!.AddChild("Lesson agents");
        hud.Add(new SteeringTutorialAgent("Tutorial/Movement") { TakesAny = true });
        hud.Add(new SteeringTutorialAgent("Tutorial/Driving", isDriving: true) { TakesAny = true });
        hud.Add(new FightTutorialAgent("Tutorial/Fight"));
        hud.Add(new InputTutorialAgent("Tutorial/Shoot", 0, InputType.Shoot));
        hud.Add(new ReloadTutorialAgent("Tutorial/Reload"));
        hud.Add(new SeatTutorialAgent("Tutorial/GetInCar"));
        hud.Add(new LeavingTutorialAgent("Tutorial/GetOutFromCar"));
        hud.Add(new KickTutorialAgent("Tutorial/KickAttack") { SecondKey = "Kick" });
        hud.Add(new WeaponSelectorTutorialAgent("Tutorial/OpenWeaponSelector"));
        hud.Add(new MenuTutorialAgent("Game/Pause"));
        hud.Add(new MenuTutorialAgent("Tutorial/ShopButton"));
        hud.Add(new SimpleHintTutorialAgent("Game/Loot"));
        ((Component)mission.Canvas.FindBelow<IWeaponSelectorView>(withInactive: true)!).Object.Add(new PistolTutorialAgent("Tutorial/SelectPistol"));
    }

    private static bool HoldsPistol(IPlayerWeaponManager weapons) => weapons.GetEquippedWeapon(ShotSlot.Shoot)?.ShopCategory == ShopCategory.Pistols;

    /// <summary>Waits until the hero has steered for a while: on foot or, if it is about driving, at the wheel.</summary>
    private sealed class SteeringTutorialAgent(string agentKey, bool isDriving = false)
        : InputTutorialAgent(agentKey, SteeringSeconds, InputType.VerticalMove, InputType.HorizontalMove)
    {
        [Inject] private QuestManager quests = null!;

        public override bool IsWithinReach => base.IsWithinReach && (!isDriving || quests.Helpers.VehicleHelper.IsAtWheel);

        public override bool IsHintDue => isDriving || base.IsHintDue;
    }

    /// <summary>
    /// Waits until the hero is at the wheel. The hint how to get in comes once the key would take him into the car that he was lent, not before nor
    /// for another one.
    /// </summary>
    private sealed class SeatTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey)
    {
        [Inject] private QuestManager quests = null!;
        [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

        public override bool IsDone => quests.Helpers.VehicleHelper.IsAtWheel;

        public override bool IsHintDue
            => currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor { VehicleAtHand: not RuntimeIDUtils.UndefinedID and var vehicle }
                && quests.Helpers.VehicleHelper.IsMeantForHero(vehicle);
    }

    /// <summary>Waits until he gets out. Whoever has to park somewhere is told how only once he has.</summary>
    private sealed class LeavingTutorialAgent(string agentKey) : InputTutorialAgent(agentKey, 0, InputType.Interact)
    {
        [Inject] private QuestManager quests = null!;

        public override bool IsHintDue => quests.CurrentTask is not GetOutToPointTask { IsParked: false };
    }

    /// <summary>Waits for a kick. Whoever has somebody to kick out is told how until he has hit.</summary>
    private sealed class KickTutorialAgent(string agentKey) : InputTutorialAgent(agentKey, 0, InputType.Ability1)
    {
        [Inject] private QuestManager quests = null!;

        protected override bool HasSucceeded => quests.CurrentTask is not KillNpcByKickQuestTask { HasHit: false };
    }

    /// <summary>Waits until he has beaten all his enemies but one. Its hint has three parts, which nobody reads and tries before his first blow.</summary>
    private sealed class FightTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey)
    {
        [Inject] private QuestManager quests = null!;
        [Inject] private IPlayerManager playerManager = null!;

        private int most;

        public override bool IsHintDue => !playerManager.IsPlayerCarDrive();

        public override bool IsDone => Enemies < most && Enemies <= 1;

        private int Enemies => quests.Helpers.NpcHelper.GetSpawnedQuestNPCCount(QuestNpcRelation.Enemy);

        public override void ActivateAgent()
        {
            base.ActivateAgent();
            most = 0;
        }

        public override void UpdateProcess()
        {
            base.UpdateProcess();
            most = Math.Max(most, Enemies);
        }
    }

    /// <summary>Waits until the selector is open, or he has drawn a pistol without it.</summary>
    private sealed class WeaponSelectorTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey)
    {
        [Inject] private IPlayerWeaponManager weapons = null!;
        [Inject] private IWeaponSelectorView selector = null!;

        public override bool IsDone => selector.IsActive() || HoldsPistol(weapons);
    }

    /// <summary>Waits for the key, or until an empty gun begins to reload by itself.</summary>
    private sealed class ReloadTutorialAgent(string agentKey) : InputTutorialAgent(agentKey, 0, InputType.Reload)
    {
        [Inject] private IPlayerWeaponManager weapons = null!;

        /// <summary>Share of the clip below which it is time to reload.</summary>
        private const float NearlyEmpty = 0.34f;

        private bool wasReloading;

        public override bool IsHintDue
            => base.IsHintDue && Ammo is { } ammo && !ammo.IsReloading() && ammo.GetLoadedAmmo() < ammo.GetCartridgeClipSize() * NearlyEmpty;

        private IWeaponAmmo? Ammo => weapons.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo();

        public override void ActivateAgent()
        {
            base.ActivateAgent();
            wasReloading = true;
        }

        public override void UpdateProcess()
        {
            base.UpdateProcess();
            bool isReloading = Ammo?.IsReloading() == true;
            if (isReloading && !wasReloading) AgentProcessed();
            wasReloading = isReloading;
        }
    }

    /// <summary>Waits until he has a pistol in his hand. The selector closes then, since the lesson goes on in play.</summary>
    private sealed class PistolTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey)
    {
        [Inject] private IPlayerWeaponManager weapons = null!;
        [Inject] private IWeaponSelectorView selector = null!;

        private bool hasToChoose;

        public override bool IsDone => HoldsPistol(weapons);

        public override void ActivateAgent()
        {
            base.ActivateAgent();
            hasToChoose = !IsDone;
        }

        public override void UpdateProcess()
        {
            if (hasToChoose && IsDone && selector.IsActive()) selector.Close();
            base.UpdateProcess();
        }
    }

    private sealed class MenuTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey)
    {
        [Inject] private ICanvasManager canvasManager = null!;

        public override bool IsDone => !canvasManager.IsSceneView;
    }
}
