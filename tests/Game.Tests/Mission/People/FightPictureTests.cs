/*
 * Measures fights frame by frame from the player's camera: how much of an enemy the hero covers,
 * how solid the hero is drawn, and how the view moves and turns. Most tests set up a Ring, spawn
 * enemies at fixed places, play some seconds and hold a count or an extreme against a limit; the
 * one on turning the view drives FightFraming directly. HiddenShare and BearingOf supply the
 * geometry. Tests write their figures to the output before judging them, which helps when a limit
 * has to be adjusted.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Tests.Mission.People;

/// <summary>What the player sees of a fight, measured in the picture.</summary>
public sealed class FightPictureTests(ITestOutputHelper output)
{
    /// <summary>The player keeps looking past the enemy by so many degrees, and clicks.</summary>
    [Theory]
    [InlineData("", -15), InlineData("", 0), InlineData("", 10), InlineData("", 20), InlineData("", 30)]
    [InlineData("Weapon/Pistol/Pistol9mm", 0), InlineData("Weapon/Pistol/Pistol9mm", 10), InlineData("Weapon/Pistol/Pistol9mm", 20)]
    public void At_arms_length_the_hero_hides_nobody_and_is_thin_only_while_he_would(string gun, float yaw)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Cheat("freeze ammo on");
        if (gun != "") ring.Cheat($"give {gun}");
        ring.Run(1);
        var man = ring.Spawn("NPC/Boxing/Gull", 0, 1.7f);
        // So much health keeps him standing up to five seconds of blows or shots.
        ring.People.SetNPCCurrentHP(man.Id, 50000);
        ring.Run(1.5);
        const int frames = 60 * 5;
        int unseen = 0, clear = 0, ghostly = 0;
        double hiddenAt = double.NegativeInfinity;
        for (int frame = 0; frame < frames; frame++)
        {
            // Both men move, so twice a second the view is set again to the wanted angle past him.
            if (frame % 30 == 0) ring.Yard.Look(BearingOf(ring, man) + yaw, 0, 0.1);
            // Down for 4 frames of 24, which makes two and a half clicks a second.
            ring.Yard.Press("MouseLeft", frame % 24 < 4);
            ring.Yard.Frame();
            var (hidden, opacity) = (HiddenShare(ring, man), ring.OpacityOfHero);
            // Nobody has to watch the fists of one who lies there.
            if (hidden > 0.5f && opacity > 0.7f && man.CurrentState != NPCState.Ragdoll) unseen++;
            // He stays thin for a moment, since both move to and fro, and then needs another one to become solid.
            if (hidden > 0) hiddenAt = ring.Now;
            // Frames up to 0.45 seconds after he last hid any part are left out of clear and
            // ghostly. hiddenAt starts at minus infinity, so frames before the first hiding count.
            if (ring.Now <= hiddenAt + 0.45) continue;
            clear++;
            if (opacity < 0.9f) ghostly++;
        }

        output.WriteLine($"unseen {unseen}, needlessly thin {ghostly} of {clear}, all {frames} frames");
        // Of 300 frames 18 may be unseen and 21 needlessly thin. Both limits go by all frames,
        // though ghostly is counted among the clear ones only.
        Assert.InRange(unseen, 0, frames * 0.06);
        Assert.InRange(ghostly, 0, frames * 0.07);
    }

    [Fact]
    public void With_room_behind_him_the_hero_stays_solid_among_three_and_seldom_hides_the_nearest()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var men = new[] { -1, 0, 1 }.Select(x => ring.Spawn("NPC/Story/Plimsoll", x, 3)).ToArray();
        ring.Run(1.5);
        int frames = 0, ghostly = 0, unseen = 0;
        ring.Run(10, () =>
        {
            frames++;
            if (ring.OpacityOfHero < 1) ghostly++;
            // The nearest is chosen anew in each frame, as the three change places.
            if (HiddenShare(ring, men.MinBy(ring.DistanceOf)!) > 0.5f) unseen++;
        });
        output.WriteLine($"thin {ghostly}, hides the nearest {unseen}, all {frames} frames");
        Assert.Equal(0, ghostly);
        Assert.InRange(unseen, 0, frames * 0.12);
    }

    /// <summary>He strikes about him before three, on open ground, between lamp posts, and with a house behind him.</summary>
    [Theory, InlineData(0, 0), InlineData(0.3f, 1.5f), InlineData(14, 1)]
    public void Whatever_stands_about_a_fight_the_camera_moves_calmly(float width, float apart)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // Seven pieces stand 2.5 metres behind him. At 0.3 wide and 1.5 apart they are posts with
        // gaps; at 14 wide and 1 apart they overlap into a single wall 20 metres long. Width 0
        // builds nothing.
        for (int post = -3; post <= 3 && width > 0; post++) ring.Build(new(post * apart, 2, -2.5f), new(width, 4, 0.3f));
        foreach (int x in new[] { -1, 0, 1 }) ring.Spawn("NPC/Story/Plimsoll", x, 3);
        ring.Run(1.5);
        var before = Offset();
        float fastest = 0;
        for (int frame = 0; frame < 60 * 10; frame++)
        {
            ring.Yard.Press("MouseLeft", frame % 24 < 4);
            ring.Yard.Frame();
            var now = Offset();
            // Metres per frame times 60 gives metres a second, so the limit of 8.2 lets the camera
            // shift by about 14 centimetres in a frame.
            fastest = MathF.Max(fastest, Vector3.Distance(before, now) * 60);
            before = now;
        }

        output.WriteLine($"{fastest:0.0} m/s");
        Assert.InRange(fastest, 0, 8.2f);

        // From his feet, as the camera sees it: his own way and the turn of the view don't count.
        Vector3 Offset() => Vector3.Transform(
            ring.Yard.Eye.Transform.Position - ring.Yard.Player.GetPlayerTransform().ShownPosition, Quaternion.Conjugate(ring.Yard.Eye.Transform.Rotation));
    }

    /// <summary>He stands three metres off. Beyond a third of the way to the edge the view comes after him.</summary>
    [Theory, InlineData(60, true, 1), InlineData(-60, true, -1), InlineData(15, true, 0), InlineData(60, false, 0)]
    public void The_view_turns_along_with_whom_he_strikes(float bearing, bool strikes, int side)
    {
        var framing = new FightFraming();
        // The enemy is shown once and stays put; only the view changes in the three seconds that
        // follow.
        framing.Show([Vector3.Transform(Vector3.UnitZ * 3, Rotations.Yaw(bearing))], turnsView: true, strikes);
        float turned = 0;
        for (int frame = 0; frame < 180; frame++)
        {
            var view = Rotations.Yaw(turned);
            // Follow returns the turn for this frame. It is added up and fed back as the next
            // view, with the camera swung round the hero to match.
            turned += framing.Follow(Vector3.Zero, view, 2.3f, Vector3.Transform(new(0.4f, 1.6f, -2.3f), view), 0, isSteered: false, 1 / 60f);
        }

        output.WriteLine($"{turned:0} degrees");
        // Rounding to tens lets a drift of up to 5 degrees pass as no turn: 4 gives 0, while -20
        // gives -1.
        Assert.Equal(side, Math.Sign(MathF.Round(turned / 10)));
    }

    [Theory, InlineData(180), InlineData(90), InlineData(-120)]
    public void A_fight_after_a_talk_begins_with_the_enemies_in_the_picture_and_a_second_without_blows(float bearing)
    {
        using var ring = new Ring();
        ring.Do(ring.Yard.Find<FightTurns>().BeginAnew);
        // The pause after BeginAnew passes before anyone is there, so the time to the first blow
        // is counted from the spawning.
        ring.Run(2.5);
        var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(bearing));
        // Two metres along the way and 0.6 to either side of it. For a bearing of 180 they stand
        // at (0.6, -2) and (-0.6, -2), behind him.
        var men = new[] { -0.6f, 0.6f }.Select(aside => ring.Spawn("NPC/Story/Plimsoll", way.X * 2 + way.Z * aside, way.Z * 2 - way.X * aside)).ToArray();
        float full = ring.Yard.Player.GetPlayerHP();
        double firstBlow = ring.Until(() => ring.Yard.Player.GetPlayerHP() < full, 8);
        output.WriteLine($"first blow after {firstBlow:0.0} s");
        Assert.True(firstBlow > 2.8);
        Assert.All(men, man => Assert.True(ring.Yard.Eye.IsInView(man.GetInstancePosition() + Vector3.UnitY * 1.3f)));
    }

    [Fact]
    public void A_health_bar_goes_with_its_owner_who_is_left_out_of_the_picture()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var man = ring.Spawn("NPC/Boxing/Gull", 0, 5);
        ring.Run(1);
        Assert.Equal((1, 1), Count());
        // With no clearance his figure is left out; the mark itself must remain while its bar
        // stops being shown.
        man.Presenter.GetAnimator().Renderer!.Clearance = 0;
        ring.Run(0.1);
        Assert.Equal((1, 0), Count());

        (int All, int Shown) Count()
        {
            int all = ring.Yard.Find<TargetMarkManager>().Marks.Count(mark => mark.TargetID == man.Id);
            // Inactive objects are searched as well, and IsRunning decides. The bars aren't told
            // apart by owner, so this holds only with a single enemy.
            return (all, ring.Yard.Find<ICommonGameView>().GetViewObject()!.AllBelow<TargetMarkObject>(withInactive: true).Count(mark => mark.IsRunning));
        }
    }

    /// <summary>By a blast, while an enemy stands behind him; in the open, and with a house at his back.</summary>
    [Theory, InlineData(-40), InlineData(-3)]
    public void Whoever_is_thrown_down_still_looks_where_the_player_points(float house)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The block is 10 deep and centred 5 behind the given value, so its front face lies
        // exactly at house: 3 or 40 metres behind him.
        ring.Build(new(0, 4, house - 5), new(14, 8, 10));
        ring.Spawn("NPC/Story/Plimsoll", 5, -1.5f);
        ring.Run(0.5);
        // Taken before the push, so the largest angle is measured from where the player pointed,
        // not from frame to frame.
        var pointed = ring.Yard.Eye.Transform.Forward.Flat();
        ring.Yard.Do("push 1 5 -4");
        float most = 0;
        int lying = 0;
        ring.Run(5, () =>
        {
            if (ring.Yard.Actor == nameof(RagdollPlayerActor)) lying++;
            most = MathF.Max(most, Vectors.Angle(pointed, ring.Yard.Eye.Transform.Forward.Flat()));
        });
        output.WriteLine($"turned by {most:0} degrees, {lying} frames down");
        // Of about 300 frames he must lie for at least 60, or the throw tested nothing, and for at
        // most 280, so getting up is covered too.
        Assert.InRange(lying, 60, 280);
        Assert.InRange(most, 0, 10);
    }

    [Fact]
    public void Raising_a_gun_after_a_kick_leaves_the_crosshair_where_it_was()
    {
        using var ring = new Ring();
        foreach (string line in (string[])["freeze health on", "freeze stamina on", "give Kick", "give Weapon/Pistol/Pistol9mm"]) ring.Cheat(line);
        ring.Run(0.5);
        var man = ring.Spawn("NPC/Story/Plimsoll", 0, 2);
        ring.People.SetNPCCurrentHP(man.Id, 50000);
        ring.Spawn("NPC/Story/Plimsoll", 1.5f, 2);
        for (int kick = 0; kick < 4; kick++)
        {
            ring.Yard.Hold("F", 0.1);
            ring.Run(0.7);
        }

        // The last kick needs somebody in reach and on his feet, so this waits up to ten seconds
        // for it.
        ring.Until(() => man.CurrentState != NPCState.Ragdoll && ring.DistanceOf(man) < 2, 10);
        ring.Yard.Hold("F", 0.1);
        // A quarter of a second in, the kick is still fresh when the aim is taken and the gun goes
        // up.
        ring.Run(0.25);
        var camera = ring.Yard.Find<ICameraManager>();
        var ray = camera.GetShootRay();
        // The dot product finds where the ray passes closest to the hero's middle; the target lies
        // 2 metres farther along, about where the enemy stands.
        var target = ray.Origin + ray.Direction * (Vector3.Dot(ring.Yard.Place + Vector3.UnitY - ray.Origin, ray.Direction) + 2);
        ring.Yard.Press("MouseRight");
        ring.Run(1);
        ray = camera.GetShootRay();
        // With a direction of length one, the cross product's length is the distance from the old
        // target to the new line of aim.
        float miss = Vector3.Cross(target - ray.Origin, ray.Direction).Length();
        output.WriteLine($"the crosshair moved by {miss:0.00} m");
        Assert.InRange(miss, 0, 0.3f);
    }

    /// <summary>Degrees from the view to the way from the hero to somebody.</summary>
    private static float BearingOf(Ring ring, NPCContainer man)
        => Vectors.SignedAngle(ring.Yard.Eye.Transform.Forward.Flat(), (man.GetInstancePosition() - ring.Yard.Place).Flat(), Vector3.UnitY);

    /// <summary>The share of somebody's head, shoulders and chest that lies behind the hero in the picture.</summary>
    private static float HiddenShare(Ring ring, NPCContainer man)
    {
        HumanBone[] parts = [HumanBone.Head, HumanBone.Neck, HumanBone.Chest, HumanBone.Spine, HumanBone.LeftUpperArm, HumanBone.RightUpperArm];
        var eye = ring.Yard.Eye.Transform.Position;
        var hero = ring.Yard.Body;
        Vector3 head = PlaceOf(HumanBone.Head), neck = PlaceOf(HumanBone.Neck), hips = PlaceOf(HumanBone.Hips);
        int hidden = 0;
        foreach (var part in parts)
        {
            var point = man.Presenter.GetBoneTransform(part).Position;
            if (part == HumanBone.Head) point += Vector3.UnitY * 0.08f;
            bool isHidden = false;
            // Sampling ends at the point itself, so a hero standing farther off than the enemy
            // hides nothing. Steps of a fiftieth stay well below the hero's thickness at these
            // distances.
            for (float share = 0; share <= 1; share += 0.02f)
            {
                var on = Vector3.Lerp(eye, point, share);
                // The clamp keeps the nearest point between hips and neck; without it the trunk
                // would go on endlessly both ways. The two bones must not coincide, as their
                // distance is the divisor.
                var trunk = hips + (neck - hips) * Math.Clamp(Vector3.Dot(on - hips, neck - hips) / (neck - hips).LengthSquared(), 0, 1);
                isHidden |= Vector3.Distance(on, trunk) < 0.2f || Vector3.Distance(on, head + Vector3.UnitY * 0.1f) < 0.15f;
            }
            if (isHidden) hidden++;
        }
        return (float)hidden / parts.Length;

        Vector3 PlaceOf(HumanBone bone) => hero.GetBone(bone).Transform.Position;
    }
}
