using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.NPC.Fractions;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Quest.Brawl;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Harm;

/// <summary>Applies the queued hits on people: damage, loss of balance and death, with the hero's experience and crimes.</summary>
[Singleton]
internal sealed class NPCHits : Component, IBean
{
    private const float HitVocalizeChance = 0.1f;

    /// <summary>
    /// Newton seconds with which a last blow throws the body, beside the push of every hit: always, and for each point of the weapon's balance damage.
    /// A part goes upward, or he would drag his feet and sit down.
    /// </summary>
    private const float ThrowForce = 80, ThrowForceOfWeapon = 1.1f, Lift = 0.45f;

    /// <summary>Part of its way that a blow must go down to be one from above, and aside to be one from the side.</summary>
    private const float FromAbove = 0.6f, FromSide = 0.35f;

    /// <summary>Metres a second: of the knees that give way under a last blow, and more so under one from above, with whose force he is thrown the less.</summary>
    private const float KneesBend = 1.6f, Crumple = 3;
    private const float CrumplingThrow = 0.25f;

    /// <summary>Radians a second that a last blow from the side turns him, and metres a second, for each of his height, with which he topples along a cut.</summary>
    private const float Spin = 7, Topple = 2.2f;

    /// <summary>Metres a second at which a blow shoves somebody; he slides back by about a tenth of it.</summary>
    private const float Shove = 2.2f;

    /// <summary>Strength of the jolt by a blow that staggers, and how much farther it shoves.</summary>
    private const float StaggeringJolt = 1.6f, StaggeringShove = 1.8f;

    /// <summary>Strength of the jolt by a blow at his guard, and by one that he takes without a step; and what the heaviest weapon adds to it.</summary>
    private const float BlockedJolt = 0.9f, StandingJolt = 1.45f, HeavyJolt = 0.5f, Heaviest = 90;

    /// <summary>Metres a second at which a shot shoves somebody: a weak one, and one that takes <see cref="HardShot"/> of his health.</summary>
    private const float ShotShove = 1.1f, HardShotShove = 2.4f, HardShot = 0.25f;

    /// <summary>Metres a second that are added where it also takes all his balance, as several pellets at once nearly do.</summary>
    private const float OffBalanceShove = 5;

    /// <summary>Strength of the jolt by a shot, and by one at the head, which is within so many metres of its middle.</summary>
    private const float ShotJolt = 1.45f, HeadshotJolt = 1.9f, HeadRadius = 0.24f;

    /// <summary>Metres from his feet up to which a last shot hits a leg, and beside the spine from which on it turns him.</summary>
    private const float LegHeight = 0.85f, BesideSpine = 0.07f;

    /// <summary>Newton seconds with which the hardest last shot throws a body, metres a second, for each of height, with which others fall, and their spin.</summary>
    private const float ShotThrow = 130, ShotTopple = 1.5f, ShotSpin = 5;

    /// <summary>Metres a second at which a shot at his shield shoves him, and the number of the hero's from which on the player is told what helps.</summary>
    private const float ShieldShove = 1.3f;
    private const int VainShots = 4;

    /// <summary>Seconds after which he is told again, if he still shoots at shields.</summary>
    private const double VainShotsReminder = 25;

    /// <summary>Balance that a blow must take to throw his shield aside.</summary>
    private const float HeavyBlow = 60;

    /// <summary>
    /// Share of his health that shots must take within a second to make somebody stagger: with a rifle the third does it. While he reels, those of the
    /// hero hurt him more, unless he is a boss: by so much for each point of balance that they take, but no weak one more than that share of his health.
    /// </summary>
    private const float StaggerShare = 0.21f, MoreWhileReeling = 0.107f, MostWhileReeling = 0.34f;

    /// <summary>Freeze level above which a flyer falls when he is hit.</summary>
    private const float FrozenFlyNpcDropThreshold = 0.5f;

    /// <summary>Share of his health from which on a single shot breaks off what he does.</summary>
    private const float FlinchShare = 0.18f;

    /// <summary>Largest damage by a collision with the hero that a runner does, not a flier, and the share of health that runners leave.</summary>
    private const float HardestBump = 25, BumpedShare = 0.3f;

    /// <summary>Largest damage by the hero's vehicle for which nobody calls the police: he has pushed somebody over at a walking pace.</summary>
    private const float HardestNudge = 20;

    /// <summary>Health that is left to a companion while the player is asked whether to save him.</summary>
    private const float LastBreath = 0.001f;

    [Inject] private NPCRegistry registry = null!;
    [Inject] private NPCStates states = null!;
    [Inject] private NPCDeaths deaths = null!;
    [Inject] private NPCHitEffects effects = null!;
    [Inject] private FightTurns turns = null!;
    [Inject] private FinalBlow finalBlow = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IDontDieManager dontDieManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IFractionManager fractionManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IFlungVehicles flungVehicles = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IAbilityManager abilityManager = null!;

    /// <summary>Companions about whom the player is being asked, and those for whom he has declined.</summary>
    private readonly HashSet<int> awaitingRescue = [], abandoned = [];

    /// <summary>How many shots of the hero's shields have stopped.</summary>
    private int vainShots;
    private double remindsAt;

    public void ApplyAll()
    {
        foreach (var npc in registry) Apply(npc, npc.HitsOrders, isMelee: false);
        foreach (var npc in registry) Apply(npc, npc.HitsMeleeOrders, isMelee: true);
    }

    private void Apply(NPCContainer npc, Queue<HitParams> queue, bool isMelee)
    {
        while (npc.CurrentState != NPCState.None && queue.TryDequeue(out var hit))
        {
            if (TrySaveTeammate(npc, hit, queue)) continue;
            if (isMelee) ApplyMeleeHit(npc, hit);
            else ApplyHit(npc, hit);
        }
    }

    private void ApplyHit(NPCContainer npc, HitParams hit)
    {
        if (hit.OtherId == playerManager.GetPlayerID() && hit.DamageType is (DamageType.Bullet or DamageType.Energy) && npc.Controller.IsReeling && !npc.Info.IsBoss)
            hit.Damage = MathF.Max(hit.Damage, MathF.Min(hit.Damage * (1 + MoreWhileReeling * hit.EquilibriumDamage), MostWhileReeling * npc.Status.MaxHP));
        // Somebody who lies in a runner's way is bumped several times in a row, and would die of it.
        if (IsBump(hit)) hit.Damage = Math.Clamp(npc.Status.CurrentHP - BumpedShare * npc.Status.MaxHP, 0, hit.Damage);
        if (!npc.Status.IsDead && npc.Status.CurrentHP <= hit.Damage && IsHerosDoing(npc, hit.OtherId)) hit.OtherId = playerManager.GetPlayerID();
        var fact = Wound(npc, hit) with { DamageType = hit.DamageType };
        effects.EmitHitParticle(npc, hit);
        if (npc.Info.NpcPrototype == NPCPrototype.Fly && npc.Status.FreezeAmount > FrozenFlyNpcDropThreshold)
            states.ChangeNPCState(npc, NPCState.Ragdoll);
        if (fact.NPCWasDie && npc.Status.IsBrittle)
            npc.Status.LastHit.SetHit(hit.Damage, hit.OtherId, Clock.Now, hit.HitPos, hit.HitDir, DamageType.Ice);
        bool isShotDown = fact.NPCWasDie && npc.Ragdoll == null && hit.DamageType is DamageType.Bullet or DamageType.Energy;
        var (wound, isHead) = isShotDown ? (npc.Presenter.GetModel().Transform.ToLocal(hit.HitPos), IsHeadshot(npc, hit)) : default;
        if (fact.NPCWasDie) deaths.NPCDie(npc);
        else LoseBalance(npc, hit);
        if (isShotDown && npc is { CurrentState: NPCState.Ragdoll, Ragdoll: { } body }) Fell(body, hit, wound, isHead, hit.Damage / npc.Status.MaxHP / HardShot);
        if (fact is { NPCWasDie: true, IsPlayerKill: true } && hit.DamageType is (DamageType.Bullet or DamageType.Energy))
        {
            // From afar one sees the star and the red mark before he has fallen.
            effects.ShowLastBlow(hit.HitPos);
            defaultUIController.ActivateHitMark(isCritical: true);
        }

        if (hit is { Damage: 0, DamageType: DamageType.Bullet } && npc is { Ragdoll: null, Controller.Arms.IsBehindShield: true }) ShakeShield(npc, hit);
        if (npc.CurrentState != NPCState.None && hit.Damage > 0 && HasWeight(hit.DamageType))
        {
            if (npc.Ragdoll != null)
            {
                if (hit.DamageType != DamageType.Kick || !npc.IsSteady(Clock.Now)) states.KickRagdoll(npc);
            }
            else if (hit.DamageType is DamageType.Bullet or DamageType.Energy) Reel(npc, hit);
            else npc.Presenter.ModelHelperInstance.Pose.Jolt(hit.HitPos, hit.HitDir);
        }

        if (fact.IsPlayerKill || playerManager.IsCarIDPlayer(hit.OtherId))
        {
            fact.IsPlayerKill = true;
            // Who lies already is run over without that condition, and no weapon or fist of the driver's has done it.
            bool isRunOver = IsRunOver(hit);
            fact.PlayerVehicleKill = isRunOver || hit.IsContainsOptionalCondition(HitCondition.PlayerInCar);
            fact.IsPlayerImpactLanding = hit.IsContainsOptionalCondition(HitCondition.ImpactLandingFromPlayer);
            fact.WeaponName = isRunOver ? "" : HeroWeapon?.GetName() ?? "";
            if (fact.NPCWasDie) fact.WeaponType = HeroWeapon?.WeaponType ?? WeaponType.Melee;
            Blame(npc, fact.NPCWasDie, CrimeOf(npc, hit, fact.NPCWasDie));
        }

        factManager.SendEvent(fact);
    }

    private void ApplyMeleeHit(NPCContainer npc, in HitParams hit)
    {
        if (hit.IsContainsOptionalCondition(HitCondition.IsMissed))
        {
            Wound(npc, hit);
            return;
        }

        bool isSteady = npc.IsSteady(Clock.Now), isRising = !isSteady && npc.RagdollController?.GetStandUpState() == true;
        if (!isSteady) npc.KeepDown();
        var fact = Wound(npc, hit) with { WeaponName = HeroWeapon?.GetName() ?? "" };
        bool isBlocked = hit.IsContainsOptionalCondition(HitCondition.IsBlocked);
        if (isBlocked) effects.EmitImpactOnGuard(hit.HitPos, -hit.HitDir);
        else effects.EmitMeleeHitParticle(npc, hit);
        if (hit.Damage <= 0 && npc.Controller.Arms.IsBehindShield) turns.StopBlow(hit.OtherId);
        bool isThrown = fact.NPCWasDie && npc.Ragdoll == null;
        if (isThrown && fact.IsPlayerKill)
        {
            effects.ShowLastBlow(npc, hit.HitPos);
            playerManager.GetCurrentPlayerPresenter().GetAnimator().HitStop(HumanoidFightController.LastBlowStop);
            if (turns.IsLast(npc.Id, playerManager.GetPlayerID(), IsBeaten)) finalBlow.Show();
        }

        if (fact.NPCWasDie)
        {
            deaths.NPCDie(npc);
            if (npc.CurrentState == NPCState.Ragdoll) Throw(npc.Ragdoll!, hit, stood: isThrown);
        }
        // Else he would stay on his hands and knees.
        else if (isRising) Throw(npc.Ragdoll!, hit, stood: false);
        else if (npc.CurrentState != NPCState.Ragdoll)
        {
            if (isBlocked)
            {
                npc.Presenter.ModelHelperInstance.Pose.Jolt(hit.HitPos, hit.HitDir, BlockedJolt);
                npc.Presenter.GetAnimator().Push(hit.HitDir.Flat().Unit() * Shove);
                npc.Controller.StrikeBack();
            }
            else if (!Numbers.Approximately(hit.Damage, 0))
            {
                bool staggers = !isSteady && hit.IsContainsOptionalCondition(HitCondition.Staggers);
                if (staggers) effects.ShowLastBlow(npc, hit.HitPos);
                bool isShaken = !isSteady && npc.Controller.TakeMeleeHit(hit.HitPos, staggers, hit.IsContainsOptionalCondition(HitCondition.IsAimed),
                    hit.IsContainsOptionalCondition(HitCondition.IsCounter));
                float jolt = staggers ? StaggeringJolt : (isShaken ? 1 : StandingJolt) + HeavyJolt * MathF.Min(1, hit.EquilibriumDamage / Heaviest);
                npc.Presenter.ModelHelperInstance.Pose.Jolt(hit.HitPos, BendOf(hit), jolt);
                npc.Presenter.GetAnimator().HitStop(staggers ? HumanoidFightController.LastBlowStop : HumanoidFightController.HitStop);
                npc.Presenter.GetAnimator().Push(hit.HitDir.Flat().Unit() * (staggers ? StaggeringShove * Shove : Shove));
            }
            else if (npc.Controller.Arms.IsBehindShield && (hit.IsContainsOptionalCondition(HitCondition.Staggers) || hit.EquilibriumDamage >= HeavyBlow))
            {
                npc.Controller.Stagger();
                npc.Presenter.GetAnimator().Push(hit.HitDir.Flat().Unit() * (StaggeringShove * Shove));
            }

            if (!isSteady)
            {
                LoseBalance(npc, hit);
                if (npc.Info.IsBoss && hit.Damage > 0 && npc.CurrentState == NPCState.Smart) npc.CountBlow(Clock.Now);
            }
        }

        if (fact.IsPlayerKill && hit.Damage > 0) Blame(npc, fact.NPCWasDie, fact.NPCWasDie ? Criminal.KillNPC : Criminal.MeleeHitNPC);
        factManager.SendEvent(fact);
    }

    /// <summary>Pushes somebody back by a shot at his shield, and tells the player what gets past it.</summary>
    private void ShakeShield(NPCContainer npc, in HitParams hit)
    {
        npc.Presenter.GetAnimator().Push(hit.HitDir.Flat().Unit() * ShieldShove);
        if (hit.OtherId != playerManager.GetPlayerID() || ++vainShots < VainShots || Clock.Now < remindsAt) return;
        (vainShots, remindsAt) = (0, Clock.Now + VainShotsReminder);
        string way = abilityManager.KickInput == InputType.None ? "Wanted/ShieldBehind" : "Wanted/Shield";
        commonGameUIController.CreateInGameLocalisationMessage(way, MessageType.Chase);
    }

    /// <summary>Lets somebody give way to a shot. A hard one, or several in a second, make him stagger.</summary>
    private static void Reel(NPCContainer npc, in HitParams hit)
    {
        bool isHead = IsHeadshot(npc, hit);
        npc.Presenter.ModelHelperInstance.Pose.Jolt(hit.HitPos, hit.HitDir, isHead ? HeadshotJolt : ShotJolt, isShot: true);
        if (npc.Info.IsTransformer) return;
        float weight = Math.Clamp(hit.Damage / npc.Status.MaxHP / HardShot, 0, 1);
        float unsteady = 1 - Math.Clamp(npc.Status.CurrentEquilibriumPoints / npc.Info.MaxEquilibrium, 0, 1);
        float shove = Numbers.Lerp(ShotShove, HardShotShove, weight) + OffBalanceShove * unsteady;
        if (npc.Controller.GetDamagePercentTakenPerSecond() > StaggerShare && npc.Controller.Stagger(hit.HitPos)) shove = MathF.Max(shove, StaggeringShove * Shove);
        else if (isHead || hit.Damage > FlinchShare * npc.Status.MaxHP) npc.Controller.Flinch(isHead);
        npc.Presenter.GetAnimator().Push(hit.HitDir.Flat().Unit() * shove);
    }

    private static bool IsHeadshot(NPCContainer npc, in HitParams hit)
        => Vector3.Distance(hit.HitPos, npc.Presenter.GetBoneTransform(HumanBone.Head).Position) < HeadRadius;

    /// <summary>
    /// Lets a body fall as the last shot has met it: hit in a leg he topples over it, at the head he drops where he stands, beside the spine he is turned, and
    /// in the middle he doubles up. A hard shot throws him back as well.
    /// </summary>
    private static void Fell(RagdollNPCPresenter body, in HitParams hit, Vector3 wound, bool isHead, float weight)
    {
        var ahead = hit.HitDir.Flat().Unit();
        float side = MathF.Sign(wound.X);
        if (isHead) body.Buckle(Crumple, bows: false);
        else if (wound.Y < LegHeight)
        {
            body.Buckle(KneesBend, bows: true);
            body.Tilt(body.GetModel().Transform.Right.Flat().Unit() * (side * ShotTopple));
        }
        else if (MathF.Abs(wound.X) > BesideSpine)
        {
            body.Buckle(KneesBend, bows: false);
            // The shoulder that is hit goes along with the shot.
            body.Spin(MathF.CopySign(ShotSpin, Vector3.Dot(ahead, body.GetModel().Transform.Forward) < 0 ? side : -side));
        }
        else if (weight < 1) body.Buckle(Crumple, bows: true);

        if (weight >= 1) body.Shove((ahead + Vector3.UnitY * Lift) * ShotThrow, hit.HitPos);
    }

    /// <summary>Where a blow bends him: forward under one from above, else away from the striker and along the swing.</summary>
    private static Vector3 BendOf(in HitParams hit)
        => -hit.Swing.Y > FromAbove ? -hit.HitDir : (hit.HitDir.Flat().Unit() + AsideOf(hit)).Unit();

    /// <summary>The part of a blow's way that leads neither ahead nor up or down, as the striker sees it.</summary>
    private static Vector3 AsideOf(in HitParams hit)
    {
        var right = Vector3.Cross(Vector3.UnitY, hit.HitDir.Flat().Unit());
        return right * Vector3.Dot(hit.Swing, right);
    }

    /// <summary>
    /// Throws a body as the blow has met it. Who stood crumples under one from above, is spun by one from the side, and folds and falls along a cut; his
    /// knees give way in any case.
    /// </summary>
    private static void Throw(RagdollNPCPresenter body, in HitParams hit, bool stood)
    {
        var (ahead, aside) = (hit.HitDir.Flat().Unit(), AsideOf(hit));
        float force = ThrowForce + ThrowForceOfWeapon * hit.EquilibriumDamage;
        bool isFromAbove = stood && -hit.Swing.Y > FromAbove, isFromSide = stood && aside.Length() > FromSide;
        // Lifted by a cut, he would lie in the air as stiff as a plank.
        bool isCut = stood && hit.DamageType == DamageType.Slice, folds = isFromAbove || isCut;
        if (isFromAbove) body.Shove(ahead * (force * CrumplingThrow), hit.HitPos);
        else body.Shove(((isFromSide ? (ahead + aside).Unit() : ahead) + Vector3.UnitY * (isCut ? 0 : Lift)) * force, hit.HitPos);
        if (stood) body.Buckle(folds ? Crumple : KneesBend, bows: folds);
        if (isFromSide && isCut) body.Tilt(aside.Unit() * Topple);
        // The blow lands on his near side.
        else if (isFromSide) body.Spin(MathF.CopySign(Spin, Vector3.Cross(aside, ahead).Y));
        body.HitStop(HumanoidFightController.LastBlowStop);
    }

    private bool IsBeaten(int id) => registry.Find(id) is not { Status.IsDead: false };

    private IPlayerWeapon? HeroWeapon => playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);

    private static bool HasWeight(DamageType type)
        => type is DamageType.Blunt or DamageType.Slice or DamageType.Energy or DamageType.Bullet or DamageType.Explosion or DamageType.Kick;

    /// <summary>Whether somebody is killed by what the hero has flung at him, or by the fall after a blow of his.</summary>
    private bool IsHerosDoing(NPCContainer npc, int otherId) => IsHeld(otherId) || IsHeld(npc.Id)
        || (otherId == RuntimeIDUtils.UndefinedID ? npc.Status.IsFelledByHero(Clock.Now) : flungVehicles.IsFlung(otherId));

    /// <summary>Whether the hero has run into somebody on foot, who must neither die of it nor be thought struck.</summary>
    private bool IsBump(in HitParams hit) => hit.Damage <= HardestBump && IsRunInto(hit);

    private bool IsRunInto(in HitParams hit)
        => hit.DamageType == DamageType.Collision && hit.OtherId == playerManager.GetPlayerID() && !playerManager.IsPlayerTransformer()
            && !playerManager.IsPlayerCarDrive();

    private bool IsRunOver(in HitParams hit) => hit.DamageType == DamageType.Collision && playerManager.IsCarIDPlayer(hit.OtherId);

    private bool IsHeld(int id) => statusEffectManager.IsThisStatusActive(id, StatusEffectType.Telekinetic);

    /// <summary>Applies a hit and sends the fact, which says whether it was lethal.</summary>
    private HitNPCContainer Wound(NPCContainer npc, in HitParams hit)
    {
        var status = npc.Status;
        status.AttackedByID(hit.OtherId);
        if ((hit.OtherId == playerManager.GetPlayerID() && !IsBump(hit)) || playerManager.IsCarIDPlayer(hit.OtherId))
            status.StrikeByHero(Clock.Now, registry.IsInFight(npc, playerManager.GetPlayerID()));
        // He thinks again about whom to fight.
        npc.LastFoundTarget = default;
        if (!status.IsDead && World.Random.Chance(HitVocalizeChance)) effects.Say(npc, npc.Info.VocalizeHit);
        status.DamageNPC(hit.Damage, Clock.Now);
        states.ShowDamage(npc);
        // What befalls him where he lies is not the fault of a runner.
        status.LastHit.SetHit(hit.Damage, IsBump(hit) ? RuntimeIDUtils.UndefinedID : hit.OtherId, Clock.Now, hit.HitPos, hit.HitDir, hit.DamageType);
        return new(npc.Id, hit.OtherId, status.CurrentHP, status.MaxHP, npc.Info.Fraction, npc.GetInstancePosition(),
            hit.OtherId == playerManager.GetPlayerID())
        {
            NPCWasDie = status is { CurrentHP: <= 0, IsDead: false },
            NPCisCop = policeManager.IsIDCop(npc.Id),
        };
    }

    private static void LoseBalance(NPCContainer npc, in HitParams hit)
    {
        npc.Status.CurrentEquilibriumPoints -= hit.EquilibriumDamage * (1 - npc.Info.EquilibriumResistance);
        if (hit.EquilibriumDamage > 0 && npc.Status.CurrentEquilibriumPoints <= 0) npc.SetNextState(NPCState.Ragdoll);
    }

    /// <summary>What a hit by the hero counts as: nothing if it is a splash, or if he has run into somebody on foot who survives it.</summary>
    private Criminal? CrimeOf(NPCContainer npc, in HitParams hit, bool isKill) => hit.DamageType switch
    {
        DamageType.Water => null,
        _ when isKill => Criminal.KillNPC,
        DamageType.Blunt or DamageType.Slice => Criminal.MeleeHitNPC,
        _ when IsRunInto(hit) || (IsRunOver(hit) && IsNudge(npc, hit.Damage)) => null,
        _ => Criminal.RangeHitNPC,
    };

    /// <summary>Whether a vehicle has only pushed somebody aside. Constables mind that, too.</summary>
    public static bool IsNudge(NPCContainer npc, float damage) => damage <= HardestNudge && npc.Info.Fraction != FractionType.Police;

    /// <summary>Whether somebody whom the police would fight, too, was in a fight before the hero struck him: with him, or with anybody else.</summary>
    private bool IsFairFight(NPCContainer npc) => npc.Status.WasInFight && IsOutlaw(npc);

    private bool IsOutlaw(NPCContainer npc) => fractionManager.GetRelation(FractionType.Police, npc.Info.Fraction) == Relation.Hostile;

    /// <summary>Reports the hero's crime.</summary>
    /// <param name="npc">His victim.</param>
    /// <param name="isKill">Whether it has killed him.</param>
    /// <param name="crime">What it counts as; none where the police do not care.</param>
    private void Blame(NPCContainer npc, bool isKill, Criminal? crime)
    {
        if (crime is { } known && (isKill || !npc.Status.IsDead) && !IsFairFight(npc))
            policeManager.PlayerCreateCriminal(known, npc.Id, playerManager.GetPlayerPosition());
        // In the lesson no crime brings a star, so harming the harmless must not pay either.
        if (!isKill || npc.Status.PaysNothing || (gameModeManager.CurrentGameMode() == GameModeType.Tutorial && !IsOutlaw(npc))) return;
        expManager.AddExperience(npc.Info.Fraction == FractionType.Undead ? ExperienceGainEventType.KillZombie : ExperienceGainEventType.KillNpc);
        brawlScoreManager.OnBrawlAction(npc.Info.Fraction == FractionType.Police ? "Brawl/PoliceNPC"
            : npc.Info.UsedWeapons.Length < 2 ? "Brawl/PeacefulNPC" : "Brawl/ArmedNPC");
    }

    /// <summary>Whether a companion survives the hit, at least for now.</summary>
    private bool TrySaveTeammate(NPCContainer npc, in HitParams hit, Queue<HitParams> queue)
    {
        // Under water he would only drown again.
        if (!npc.Status.IsTeammate() || npc.Status.IsDead || hit.DamageType == DamageType.Water || abandoned.Remove(npc.Id)) return false;
        if (dontDieManager.IsMateGodMode() || awaitingRescue.Contains(npc.Id)) return true;
        return npc.Status.CurrentHP <= hit.Damage && OfferRescue(npc, hit, queue);
    }

    private bool OfferRescue(NPCContainer npc, HitParams hit, Queue<HitParams> queue)
    {
        if (!dontDieManager.TrySaveMate(Rescue, Abandon)) return false;
        awaitingRescue.Add(npc.Id);
        npc.Status.CurrentHP = LastBreath;
        return true;

        // The answer may come when he is gone.
        bool IsWaiting() => awaitingRescue.Remove(npc.Id) && npc is { CurrentState: not NPCState.None, Status.IsDead: false };

        void Rescue()
        {
            if (!IsWaiting()) return;
            npc.Status.CurrentHP = npc.Status.MaxHP;
            questDataAdapter.UpdateSliderValues(npc.Status.MaxHP, npc.Status.MaxHP);
            statusEffectManager.RemoveTargetStatusEffects(npc.Id);
        }

        void Abandon()
        {
            if (!IsWaiting()) return;
            abandoned.Add(npc.Id);
            queue.Enqueue(hit);
        }
    }
}
