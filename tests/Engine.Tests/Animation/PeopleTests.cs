/*
 * Tests the game's own people, machines and clips: names the rules need, feet that do not slide,
 * falling and rising, goals for the limbs, faces, and the cost of a crowd. AddPerson gives an
 * object the hero's model and the on-foot machine; a test sets parameters, steps its TestWorld and
 * measures the skeleton or the drawn pose. Skeleton places are in the figure's space and go
 * through its transform before they are compared with places in the world. Wish sets goals while a
 * pose is being made, and HeadOf, KneeBend and Sign turn poses into plain numbers.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Tests.Animation;

/// <summary>The game's own people with their clips.</summary>
public sealed class PeopleTests : IDisposable
{
    private readonly TestWorld test = new();

    public void Dispose() => test.Dispose();

    /// <summary>Rules of the game rely on these names; the machine may change otherwise.</summary>
    [Fact]
    public void People_on_foot_know_every_name_that_the_rules_use()
    {
        string[] parameters =
        [
            "Forward", "Side", "Jump", "JumpLeg", "OnAirLeg", "AimVerticalAngle", "TurnRightAim", "Stamina", "Stealth", "RunAnimationSpeed",
            "FightAnimationSpeed", "WeaponReloadSpeed", "ShootSpeed", "HitID", "AlternativeIdleIndex", "OnGround", "Aim", "HasWeapon", "Fight",
            "AimWithGrenade", "IsAlternativeIdleEnable", "Reset", "Hit", "Shoot", "Recharge", "JumpAside", "JumpAsideToRight", "StandUp",
            "StandUpFromChest", "ForceKick", "Telekinesis", "TelekinesisExit", "ElectroGloveInput", "PunchWithExplosion", "StartCast", "EndCast",
            "BreakCast", "IsCarGrabbing", "IsCarGrabbed", "IsCarThrow", "IsCarGrabAbort", "LootObjectAnimation", "MeleeHit", "MeleeHitted",
            "MeleeHittedType", "InHittedState", "ShootHitted", "Panic", "DanceVariantType", "IsToDuck", "ThrowGrenade", "EyeLaser", "SideAimInput",
        ];
        (string Tag, int Layer)[] tags = [("IdleTag", 0), ("ForceKick", 0), ("Hitted", 0), ("Panic", 0), ("Telekinesis", 1)];

        var machine = test.World.Animation.GetMachine("people/on-foot");

        Assert.All(parameters, name => Assert.True(machine.HasParameter(name), name));
        // A tag has to exist on the right layer: Telekinesis is looked for on layer 1, which the
        // check of "Weapon Layer" below ties to its name.
        Assert.All(tags, tag => Assert.True(machine.HasTag(tag.Tag, tag.Layer), tag.Tag));
        Assert.True(machine.HasState("JumpAside"));
        Assert.Equal(1, machine.FindLayer("Weapon Layer"));
        var animator = AddPerson();
        // A slot's name alone is not enough; a body has to get a clip from each.
        foreach (string slot in new[] { "IdleFist", "meleeAttack1", "meleeAttack2", "SimpleMeleeHit", "WeaponReload" }) Assert.NotNull(animator.GetClip(slot));
        test.World.Frame(0.02);
    }

    [Fact]
    public void Every_machine_of_the_game_is_sound()
    {
        string folder = test.World.Content.PathOf("animation");
        foreach (string path in Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories))
        {
            // A machine is named by its path below the folder, with forward slashes and without
            // the five characters of ".json", as in "people/on-foot".
            string name = Path.GetRelativePath(folder, path).Replace('\\', '/')[..^5];
            AddPerson().Machine = test.World.Animation.GetMachine(name);
        }
        // A fault is an error in the log, which fails the test. Some show only on a body.
        test.World.Frame(0.02);
    }

    [Theory]
    [InlineData(0.9f)]
    [InlineData(1f)]
    [InlineData(1.04f)]
    public void No_standing_foot_slides_at_any_mix_of_walk_and_run(float size)
    {
        var animator = AddPerson();
        animator.Feet = new(LayerMask.Everything);
        // A larger or smaller body takes longer or shorter steps, so its speed over the ground has
        // to change with its size or the feet slide.
        animator.Transform.LocalScale = new(size);
        test.World.Frame(0.02);
        var skeleton = animator.Skeleton!;
        int ball = skeleton.Find(HumanBone.LeftToes);
        // The standing pose gives the height of the ball of the foot on the ground. Within a
        // centimetre above it the foot counts as standing.
        float down = skeleton.Places[ball].Y + 0.01f;
        for (float forward = 0.25f; forward <= 2; forward += 0.07f)
        {
            animator.Set("Forward", forward);
            // A second for the new mix to settle, so that the change from the last one is not
            // measured.
            test.World.Run(1, 60);
            Vector3? stood = null;
            for (int i = 0; i < 90; i++)
            {
                test.World.Frame(1 / 60.0);
                var place = animator.Transform.ToWorld(skeleton.Places[ball]);
                // A lifted foot forgets its place, and the first frame in which it is down again
                // sets a new one. Every later frame of that step is compared with this start, so
                // slow sliding adds up and is found.
                if (skeleton.Places[ball].Y > down) stood = null;
                else stood ??= place;
                if (stood is { } start) Assert.True((place - start).Flat().Length() < 0.02f, $"At {forward:0.00} a foot slid from {start} to {place}.");
            }
        }
    }

    [Theory]
    [InlineData(-250, false, "StandUp")]
    [InlineData(250, true, "StandUpFromChest")]
    public void Somebody_who_was_pushed_over_lies_still_and_stands_up(float push, bool onChest, string state)
    {
        var ground = test.AddObject("Ground");
        // The box is one metre high, so its top is at zero, the height from which the fallen
        // bodies are measured.
        ground.Transform.Position = new(0, -0.5f, 0);
        ground.Add(new BoxCollider { Size = new(40, 1, 40) });
        var person = test.AddObject("Person");
        var animator = AddPerson(person.AddChild("Figure"));
        animator.MovesBody = false;
        var ragdoll = person.Add(new Ragdoll());
        test.World.Frame(0.02);

        ragdoll.Fall(Vector3.Zero);
        // The sign of the push decides the side: along -Z he falls on his back, along +Z on his
        // chest.
        ragdoll.GetBody(HumanBone.Chest).Push(new(0, 0, push), ForceMode.Impulse);
        for (int i = 0; i < 200; i++)
        {
            test.World.Frame(0.02);
            // Asked in every one of the 200 frames, since a knee could break on the way down and
            // look right again when he lies.
            Assert.InRange(KneeBend(animator.Skeleton!), -3, 150);
        }

        Assert.Equal(11, ragdoll.Bodies.Length);
        foreach (var body in ragdoll.Bodies) Assert.InRange(body.Transform.Position.Y, 0, 0.6f);
        Assert.True(ragdoll.GetBody(HumanBone.Hips).IsAsleep);
        Assert.Equal(onChest, ragdoll.LiesOnChest);
        // Noted before Rise, to compare with the first frame in which the clips lead again. They
        // have to begin at the lying pose, within 10 centimetres.
        var lying = HeadOf(animator);

        ragdoll.Rise();
        // The flag chooses between the two ways of standing up, so it is set before the frame in
        // which the trigger is taken.
        animator.Set("StandUpFromChest", onChest);
        animator.Pull("StandUp");
        test.World.Frame(0.02);
        Assert.Equal(state, animator.State().Name);
        Assert.True(Vector3.Distance(lying, HeadOf(animator)) < 0.1f, "The head jumped when the clips took over.");
        test.World.Run(3);
        Assert.Equal("IdleTag", animator.State().Tag);
        Assert.InRange(HeadOf(animator).Y, 1.4f, 1.8f);
    }

    [Fact]
    public void Whoever_falls_while_one_clip_takes_over_from_another_is_not_thrown()
    {
        var person = test.AddObject("Person");
        var animator = AddPerson(person.AddChild("Figure"));
        animator.MovesBody = false;
        var ragdoll = person.Add(new Ragdoll());
        test.World.Frame(0.02);
        animator.Pull("StandUp");
        // One frame into StandUp the clips have only begun to change over. The pose moves fast
        // then, although the person himself stands still.
        test.World.Frame(0.02);
        Assert.Equal("StandUp", animator.State().Name);

        ragdoll.Fall(Vector3.Zero);
        // The bodies of the ragdoll may take speed from the moving pose, but only up to a limit,
        // and the hips must have nearly none.
        foreach (var body in ragdoll.Bodies) Assert.InRange(body.Velocity.Length(), 0, 8.1f);
        Assert.Equal(0, ragdoll.GetBody(HumanBone.Hips).Velocity.Length(), 0.1);
    }

    /// <summary>Blasts strike at the end of a frame, when all poses have been found.</summary>
    [Fact]
    public void Whoever_falls_late_in_a_frame_is_seen_in_it_as_he_stood()
    {
        var standing = AddPerson();
        standing.Transform.Position = new(5, 0, 2);
        test.World.Frame(0.02);

        // Made after the last frame, so no pose has been found for him yet. Fall is given the
        // standing one to take the pose from.
        var fallen = test.AddObject("Fallen");
        var animator = AddPerson(fallen.AddChild("Figure"));
        fallen.Add(new Ragdoll()).Fall(Vector3.Zero, standing);

        int head = standing.Skeleton!.Find(HumanBone.Head);
        // Read from the renderer without another frame, because what is drawn in this very frame
        // is what counts.
        var seen = Vector3.Transform(animator.Renderer!.Pose[head].Translation, animator.Renderer.Transform.Matrix);
        Assert.True(Vector3.Distance(HeadOf(standing), seen) < 0.01f, $"His head was at {HeadOf(standing)} and is seen at {seen}.");
    }

    /// <summary>Time stands still, as in a talk, so that nothing could fade out.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_gets_up_from_a_seat_begins_in_that_pose_and_whoever_takes_over_his_body_does_not(bool isSomebodyElse)
    {
        // The walker is the measure: he plays the on-foot machine all the time.
        var (animator, walker) = (AddPerson(), AddPerson());
        animator.Machine = test.World.Animation.GetMachine("people/driving");
        test.World.Run(1, 60);
        // Begin cuts the tie to the pose before it. Without it the change of machine starts from
        // the seat.
        if (isSomebodyElse) animator.Begin();
        animator.Machine = walker.Machine;
        // A frame of no length finds the pose but fades nothing. The left knee is then still over
        // 0.2 metres from the walker's, or within 0.05 after Begin.
        test.World.Frame(0);
        int knee = walker.Skeleton!.Find(HumanBone.LeftLowerLeg);
        float apart = Vector3.Distance(animator.Skeleton!.Places[knee], walker.Skeleton.Places[knee]);
        Assert.True(isSomebodyElse ? apart < 0.05f : apart > 0.2f, $"{apart} m");
    }

    [Fact]
    public void A_model_without_the_bones_of_its_clips_is_named_and_still_shown()
    {
        var animator = AddPerson();
        animator.Renderer = animator.Object.Find<ModelRenderer>();
        // A car has none of the bones that the clips move. Life and Feet are switched on as well,
        // since they too have to cope with a body that lacks them.
        animator.Renderer!.Model = test.World.Models.Get("vehicles/sedan_a");
        animator.Life = new();
        animator.Feet = new(LayerMask.Everything);
        test.World.Frame(0.02);
        // The missing bones are named in the error, which is expected here because an error in the
        // log would otherwise fail the test.
        Assert.Contains("Hips", test.ExpectError("\"vehicles/sedan_a\" lacks bones"));
        // With no bone to move, the model is drawn in its rest pose.
        Assert.Equal(animator.Renderer.Model.RestPose(), animator.Renderer.Pose);
    }

    [Fact]
    public void Hands_feet_and_eyes_go_where_the_game_wants_them()
    {
        var animator = AddPerson();
        // Moved and turned, so that a goal taken in the wrong space would miss by metres.
        animator.Transform.Position = new(5, 0, 2);
        animator.Transform.Rotation = Rotations.Yaw(120);
        var wish = animator.Object.Add(new Wish());
        test.World.Frame(0.02);

        var skeleton = animator.Skeleton!;
        foreach (var (limb, node) in new[] { (Limb.LeftHand, "Grip.L"), (Limb.RightHand, "Grip.R") })
        {
            int grip = skeleton.Find(node);
            var place = animator.Transform.ToWorld(skeleton.Places[grip]);
            // The hand is measured at its grip and not at the wrist, since the grip is what has to
            // meet the thing held.
            Assert.True(Vector3.Distance(wish.PlaceOf(limb), place) < 0.005f, $"{limb} is at {place} instead of {wish.PlaceOf(limb)}.");
            Assert.True(Rotations.Angle(wish.Turn, animator.Transform.Rotation * skeleton.Turns[grip]) < 1);
        }
        var foot = animator.Transform.ToWorld(skeleton.Places[skeleton.Find(HumanBone.RightFoot)]);
        Assert.True(Vector3.Distance(wish.PlaceOf(Limb.RightFoot), foot) < 0.12f, "The sole below the ankle should stand on the pedal.");

        // The left elbow points up, as its hint says, and the right one hangs.
        Assert.True(skeleton.Places[skeleton.Find(HumanBone.LeftLowerArm)].Y > skeleton.Places[skeleton.Find(HumanBone.RightLowerArm)].Y + 0.15f);
        // The head's own +Z is the way he looks. It goes through the bone's turn and the figure's
        // turn before it is compared with the line from head to goal.
        var sight = animator.Transform.DirectionToWorld(Vector3.Transform(Vector3.UnitZ, skeleton.Turns[skeleton.Find(HumanBone.Head)]));
        var head = animator.Transform.ToWorld(skeleton.Places[skeleton.Find(HumanBone.Head)]);
        Assert.True(Vectors.Angle(sight, wish.Sight - head) < 2);
    }

    [Fact]
    public void People_blink_and_turn_to_a_bang()
    {
        var animator = AddPerson();
        animator.Life = new();
        var lids = new List<float>();
        // Ten seconds, long enough for at least one blink to be caught.
        for (int i = 0; i < 600; i++)
        {
            test.World.Frame(1 / 60.0);
            lids.Add(animator.Renderer!.Shapes[0]);
        }
        Assert.Equal("Blink", animator.Renderer!.Model!.Shapes[0].Name);
        Assert.True(lids.Max() > 0.9f);
        // The middle value of all frames: the lids are fully open for at least half the time,
        // although the highest value shows them nearly shut.
        Assert.Equal(0, lids.Order().ElementAt(lids.Count / 2));

        // About 53 degrees to the side of where he looks at first, so a head that did not turn
        // would fail the 20 degrees below.
        var bang = new Vector3(-8, 1.5f, 6);
        test.World.Animation.Attention.Draw(bang, 100);
        test.World.Run(1, 60);
        var skeleton = animator.Skeleton!;
        var sight = Vector3.Transform(Vector3.UnitZ, skeleton.Turns[skeleton.Find(HumanBone.Head)]);
        Assert.True(Vectors.Angle(sight, bang - HeadOf(animator)) < 20);
    }

    /// <summary>Expected: whether the corners of the mouth, the inner ends of the brows and the whole face are higher (1) or lower (-1) than when calm.</summary>
    [Theory]
    [InlineData(1, 0, 0, 1, 0, 0)]
    [InlineData(-1, 0, 0, -1, 1, -1)]
    [InlineData(0, 0, 1, -1, 1, 0)]
    [InlineData(1, 1, 0, -1, -1, -1)]
    public void A_face_shows_what_its_owner_feels(float mood, float anger, float worry, int mouth, int brows, int face)
    {
        var animator = AddPerson();
        // Looking around is off, or the head would turn by itself and the change of sight would
        // not come from the feeling alone.
        animator.Life = new() { LooksAround = false };
        test.World.Run(2, 60);
        // A copy, so that the frames to come cannot change what is compared with.
        var calm = animator.Renderer!.Shapes.ToArray();
        float calmSight = Sight().Y;
        animator.Life.Expression = new(mood, anger, worry);
        test.World.Run(2, 60);

        Vector3 Sight() => Vector3.Transform(Vector3.UnitZ, animator.Skeleton!.Turns[animator.Skeleton.Find(HumanBone.Head)]);
        float Change(string shape)
        {
            // A shape that the model lacks gives -1, and reading that index fails the test.
            int index = Array.FindIndex(animator.Renderer.Model!.Shapes, other => other.Name == shape);
            return animator.Renderer.Shapes[index] - calm[index];
        }
        Assert.Equal(mouth, Sign(Change("Smile"), 0.2f));
        // Up and down are two shapes, so their difference tells where the brows went: raising one
        // or lowering the other counts the same way.
        Assert.Equal(brows, Sign(Change("BrowsUp") - Change("BrowsDown"), 0.6f));
        Assert.Equal(face, Sign(Sight().Y - calmSight, 0.12f));
    }

    [Fact]
    public void Whoever_stops_walking_begins_to_stand_and_is_not_in_the_middle_of_a_gesture()
    {
        var animator = AddPerson();
        // Walks for the given time, then stands for half a second. If the standing clip ran on
        // unseen during the walk, a walk of 1 second and one of 6.5 would end with the arm in
        // different places of it.
        Quaternion ArmAfterWalk(float seconds)
        {
            animator.Set("Forward", 0.25f);
            test.World.Run(seconds, 60);
            animator.Set("Forward", 0);
            test.World.Run(0.5f, 60);
            return animator.Skeleton!.LocalTurns[animator.Skeleton.Find(HumanBone.LeftUpperArm)];
        }
        Assert.True(Rotations.Angle(ArmAfterWalk(1), ArmAfterWalk(6.5f)) < 1);
    }

    [Theory]
    [InlineData("Aim", "Aim")]
    [InlineData("AimWithGrenade", "Ground")]
    public void A_roll_on_landing_gives_way_to_whoever_wants_to_shoot_or_throw(string wish, string state)
    {
        var animator = AddPerson();
        animator.Set("Forward", 2);
        animator.Set("OnGround", false);
        test.World.Run(0.5f, 60);
        // The speed of the fall has to be known before OnGround turns true, because the landing is
        // chosen at that moment.
        animator.Set("FallSpeed", 12);
        animator.Set("OnGround", true);
        // Far enough to be inside the roll, which the next line makes sure of, and not yet at its
        // end.
        test.World.Run(0.25f, 60);
        Assert.Equal("LandRolling", animator.State().Name);
        animator.Set(wish, true);
        // A tenth of a second is too short to wait for the roll to finish, so the wish itself has
        // to break it off.
        test.World.Run(0.1f, 60);
        Assert.Equal(state, animator.State().Name);
    }

    /// <summary>
    /// Changes no larger than the least count as none: with 0.2, a value of 0.25 gives 1, 0.15
    /// gives 0 and -0.25 gives -1.
    /// </summary>
    private static int Sign(float value, float least) => value > least ? 1 : value < -least ? -1 : 0;

    [Fact]
    public void A_crowd_moves_without_leaving_garbage()
    {
        for (int i = 0; i < 40; i++)
        {
            var animator = AddPerson();
            animator.Feet = new(LayerMask.Everything);
            animator.Life = new();
            // From 0 to 1.56, so that the crowd stands, walks and runs in many mixes at once.
            animator.Set("Forward", i * 0.04f);
        }
        // Whatever is made once, such as lists that grow to their size, should be made in these
        // eight seconds and not in the two that are counted.
        test.World.Run(8, 60);

        long before = GC.GetAllocatedBytesForCurrentThread();
        test.World.Run(2, 60);
        // 2000 bytes for all forty people over two seconds leave no room for even one small object
        // per person and frame.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    /// <summary>Holds something in front of the chest, steps on a pedal and looks aside.</summary>
    private sealed class Wish : Component
    {
        public Quaternion Turn => Transform.Rotation * Rotations.Euler(10, 20, 0);

        public Vector3 Sight => Transform.ToWorld(new(3, 2, 4));

        /// <summary>
        /// Places in the figure's space, brought into the world anew at each call, so the test can
        /// ask after the frame and get what the goals were given, as long as the figure has not
        /// moved.
        /// </summary>
        public Vector3 PlaceOf(Limb limb) => Transform.ToWorld(limb switch
        {
            Limb.LeftHand => new(-0.15f, 1.25f, 0.4f),
            Limb.RightHand => new(0.15f, 1.2f, 0.35f),
            _ => new(0.1f, 0.2f, 0.25f),
        });

        /// <summary>
        /// The goals are set again whenever a pose is made, before the limbs are led to them.
        /// </summary>
        protected override void OnPose(int layer)
        {
            var goals = Object.Get<Animator>().Goals;
            foreach (var limb in new[] { Limb.LeftHand, Limb.RightHand, Limb.RightFoot }) goals.Reach(limb, PlaceOf(limb));
            goals.Turn(Limb.LeftHand, Turn);
            goals.Turn(Limb.RightHand, Turn);
            // The left hint is high at the side and the right one low, so the elbows must end at
            // clearly different heights.
            goals.Hint(Limb.LeftHand, Transform.ToWorld(new(-1, 2.5f, 0)));
            goals.Hint(Limb.RightHand, Transform.ToWorld(new(0.5f, 0, 0)));
            goals.LookAt(Sight);
        }
    }

    /// <summary>Degrees; below 0 the knee is broken.</summary>
    private static float KneeBend(Skeleton skeleton)
    {
        // The angle from the thigh's direction to the shin's, about the thigh's own X axis. A
        // straight leg gives 0 and a shin at right angles behind the thigh 90; the sign shows a
        // knee bent the wrong way.
        int thigh = skeleton.Find(HumanBone.LeftUpperLeg), shin = skeleton.Find(HumanBone.LeftLowerLeg), foot = skeleton.Find(HumanBone.LeftFoot);
        var axis = Vector3.Transform(Vector3.UnitX, skeleton.Turns[thigh]);
        return Vectors.SignedAngle(skeleton.Places[shin] - skeleton.Places[thigh], skeleton.Places[foot] - skeleton.Places[shin], axis);
    }

    /// <summary>
    /// Needs a figure that has a renderer and a skeleton; the tests call it after at least one
    /// frame.
    /// </summary>
    private static Vector3 HeadOf(Animator animator)
        => animator.Renderer!.Transform.ToWorld(animator.Skeleton!.Places[animator.Skeleton.Find(HumanBone.Head)]);

    /// <summary>Sixty metres off nobody sees that a limb rests for a frame, but whoever is zoomed in on moves smoothly.</summary>
    [Theory]
    [InlineData(60f, 10)]
    [InlineData(15f, 20)]
    public void Far_behind_a_crowd_every_second_frame_moves_the_limbs_unless_the_camera_zooms(float fieldOfView, int moves)
    {
        test.AddObject("Camera").Add(new Eye { FieldOfView = fieldOfView });
        // As many people as count as near stand closer to the camera, so that the one at 60 metres
        // is left over.
        for (int i = 0; i < AnimationSystem.NearPeople; i++) AddPerson().Transform.Position = new(i, 0, 5);
        var far = AddPerson();
        far.Transform.Position = new(0, 0, 60);
        // He has to move, since the test counts the frames in which his hand changes its place.
        far.Set("Forward", 1);
        test.World.Run(1, 60);
        int hand = far.Skeleton!.Find(HumanBone.LeftHand), moved = 0;
        for (int i = 0; i < 20; i++)
        {
            var before = far.Skeleton.Places[hand];
            test.World.Frame(1 / 60.0);
            // Exact comparison is meant: a limb that rests keeps the very same numbers. Of 20
            // frames 10 move it at a view of 60 degrees, and all 20 at 15.
            if (far.Skeleton.Places[hand] != before) moved++;
        }
        Assert.Equal(moves, moved);
    }

    private Animator AddPerson(SceneObject? to = null)
    {
        // Tests with a ragdoll pass a child object as the figure and keep the ragdoll on its
        // parent; the others get a new object.
        to ??= test.AddObject("Person");
        to.Add(new ModelRenderer { Model = test.World.Models.Get("people/hero") });
        return to.Add(new Animator { Machine = test.World.Animation.GetMachine("people/on-foot"), MovesBody = true });
    }
}
