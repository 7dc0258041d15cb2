using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Effects;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>
/// A chest. Each blow jolts and dents it and leaves its lid further open. Destroyed, it drops its loot; it is refilled when it is next shown after its
/// cooldown.
/// </summary>
public sealed class LootablePseudoDynamicObject : HittablePseudoDynamicObject
{
    /// <summary>The share of the opening in which it rights itself.</summary>
    private const float TimePartForResetRotation = 0.5f;

    private const float OpenDegrees = 105;

    /// <summary>How much more the loot rises than it spreads. The back of whoever stands at the chest would hide what flies low.</summary>
    private const float Rise = 2;

    /// <summary>Seconds after its opening for which a blow too many is still meant for it, and not for a passer-by.</summary>
    private const double BlowMemory = 2.5;

    /// <summary>Seconds for which a blow shakes it, and how far: degrees by which it rocks, and metres by which it hops.</summary>
    private const float JoltSeconds = 0.5f, RockDegrees = 9, Hop = 0.07f;

    /// <summary>Degrees by which its lid stays open once it is all but broken, and by which a blow throws it up for a moment.</summary>
    private const float AjarDegrees = 32, KickDegrees = 30;

    /// <summary>Share of its height that it has lost by then, and the degrees by which it leans.</summary>
    private const float Dent = 0.16f, LeanDegrees = 4;

    /// <summary>Pitch of the first crack, and its growth until the last.</summary>
    private const float CrackPitch = 0.6f, CrackPitchGrowth = 0.45f;

    private readonly LootablePDOInfo info;
    private ParentedVFXParameters? lifeEffect;
    private double? lastOpenedTime, openStartTime;
    private int lifeSoundID = -1;
    private double joltedAt = double.NegativeInfinity;

    /// <summary>The way along which the last blow rocks it, in its own space.</summary>
    private Vector3 joltAxis = Vector3.UnitX;

    public LootablePseudoDynamicObject(LootablePDOInfo info, Matrix4x4 place) : base(info, place) => this.info = info;

    public bool IsLootable { get; private set; }

    /// <summary>Whether there is something in it, or will be once it is shown.</summary>
    public bool IsFull => IsShown ? IsLootable : !IsResting;

    /// <summary>Whether whoever strikes before it means this chest.</summary>
    public bool InvitesBlows => IsShown && (IsLootable || Now - lastOpenedTime < BlowMemory);

    private bool IsResting => Now - lastOpenedTime < info.LootableCooldown;

    private float Damage => Math.Clamp(1 - CurrentHP / info.MaxHP, 0, 1);

    public override void Hit(in HitParams hitParams)
    {
        base.Hit(hitParams);
        if (!IsShown || !IsLootable || openStartTime != null) return;
        var blow = Presenter!.Transform.DirectionToLocal(hitParams.HitDir).Flat().Unit();
        (joltedAt, joltAxis) = (Now, blow == Vector3.Zero ? Vector3.UnitX : Vector3.Cross(Vector3.UnitY, blow));
        Links.Sounds.SetPitch(Links.Sounds.Play(info.DestroyEffect.Sound, Centre, 0), CrackPitch + CrackPitchGrowth * Damage);
        ShowOwnModel(info.OpenModel);
        Links.Receiver.StartStepping(this);
    }

    public override void TogglePDO(bool status)
    {
        bool appears = status && !IsShown;
        base.TogglePDO(status);
        if (!appears) return;
        IsLootable = !IsResting;
        if (!IsLootable)
        {
            ShowOpened(1);
            return;
        }
        lifeSoundID = Links.Sounds.Play(info.LootableSound, Presenter!.Transform, 0);
        Links.Effects.PlayEffect(lifeEffect = new(info.LootableEffect, Presenter.Transform, Vector3.UnitY * (info.Size.Y / 2)));
    }

    internal override bool Step()
    {
        if (openStartTime is not { } start) return IsShown && IsLootable && Jolt();
        float share = info.OpenDelay > 0 ? (float)(Now - start) / info.OpenDelay : 1;
        ShowOpened(share);
        if (info.ResetRotationOnOpen && IsDynamic) RightItself(share / TimePartForResetRotation);
        if (share >= 1) DropLoot();
        return share < 1;
    }

    private protected override void OnPDODestroy()
    {
        if (!IsLootable) return;
        openStartTime = Now;
        if (Step()) Links.Receiver.StartStepping(this);
    }

    private protected override void ResetPDO()
    {
        StopLife();
        base.ResetPDO();
    }

    /// <summary>Rocks and hops, and stays dented.</summary>
    private bool Jolt()
    {
        float age = Math.Min(1, (float)(Now - joltedAt) / JoltSeconds), rest = (1 - age) * (1 - age), damage = Damage;
        float swing = MathF.Sin(age * 5 * MathF.PI) * rest, bounce = MathF.Abs(MathF.Cos(age * 2.5f * MathF.PI)) * rest;
        var box = Presenter!.Renderer.Transform;
        box.LocalRotation = Rotations.About(joltAxis, RockDegrees * swing + LeanDegrees * damage);
        box.LocalPosition = Vector3.UnitY * (Hop * MathF.Abs(swing));
        box.LocalScale = InitialScale * new Vector3(1 + Dent * damage / 3, 1 - Dent * damage, 1 + Dent * damage / 3);
        TurnLid(AjarDegrees * damage + KickDegrees * bounce);
        return age < 1;
    }

    /// <summary>Rights the box about its middle, or a corner would be turned into the ground.</summary>
    private void RightItself(float share)
    {
        var rotation = Numbers.Slerp(Presenter!.Transform.Rotation, InitialRotation, share);
        Presenter.Transform.Place(Centre - Vector3.Transform(Presenter.Collider.Centre, rotation), rotation);
        Presenter.Body.AngularVelocity = Vector3.Zero;
    }

    private void ShowOpened(float share)
    {
        ShowOwnModel(info.OpenModel);
        TurnLid(Numbers.SmoothStep(AjarDegrees * Damage, OpenDegrees, share));
    }

    private void TurnLid(float degrees)
    {
        var (lid, turn) = (Presenter!.Lid, Rotations.About(Vector3.UnitX, -degrees));
        (lid.Model, lid.IsEnabled) = (Presenter.World.Models.Get(info.LidModel), true);
        (lid.Transform.LocalRotation, lid.Transform.LocalPosition) = (turn, info.LidHinge - Vector3.Transform(info.LidHinge, turn));
        // The lid gives way to the camera when the chest does.
        var place = Rotations.Compose(lid.Transform.LocalPosition, turn, Vector3.One);
        if (Matrix4x4.Invert(place, out var toLid)) lid.Hull = Presenter.Renderer.Model?.Bounds.Through(toLid);
        Presenter.BlockWays();
    }

    private void DropLoot()
    {
        var (mouth, random) = (Centre + Vector3.UnitY * (info.Size.Y / 2), Links.Random);
        Links.Play(info.DropLootEffect, info.DropLootSound, mouth, Vector3.UnitY);
        (lastOpenedTime, IsLootable) = (Now, false);
        var drops = RollLoot(random);
        // Of several things at once nobody could read the names.
        bool isFind = drops.TrueForAll(drop => drop.LootType == drops[0].LootType);
        foreach (var (name, amount) in drops)
        {
            var velocity = (random.OnSphere() + Vector3.UnitY * Rise).Unit() * info.PickupForceMultiplier.Random(random);
            if (info.FollowThePlayer) Links.Pickups.CreateFollowingPickup(name, amount, mouth, true, velocity, info.FollowSpeed, isFind);
            else Links.Pickups.CreatePickupFlyOut(name, amount, mouth, true, velocity, Presenter!.Collider, join: false, isFind);
        }
        StopLife();
        Links.Receiver.OnPDOLooted();
    }

    /// <summary>Rolls again for a while instead of what he has no use for, or the first chest would be a disappointment.</summary>
    private List<Drop> RollLoot(RandomSource random)
    {
        const int tries = 12;
        var loot = Links.Database.GetInfo(info.LootInfo);
        var drops = loot.GetDropLoot(random);
        for (int i = 1; i < tries && !drops.TrueForAll(drop => Links.Pickups.IsOfUse(drop.LootType)); i++) drops = loot.GetDropLoot(random);
        return drops;
    }

    private void StopLife()
    {
        Stop(ref lifeEffect);
        Links.Sounds.Stop(lifeSoundID);
        (openStartTime, lifeSoundID) = (null, -1);
    }
}
