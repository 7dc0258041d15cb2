/*
 * Checks a fighting robot, the body chosen in the menu, a robot that changes shape, a power shield
 * and things that end with their mission. Most tests build the piece under test by hand and place
 * it in the world of the shared field, which is made anew for each test case and closed by
 * Dispose. Results are read from outside, by the clip set on an animator, by rays or by values on
 * a renderer.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Player;

/// <summary>What other figures than the hero are made of.</summary>
public sealed class FigureTests : IDisposable
{
    private const int HeroId = 7, Bystander = 8;

    private readonly Yard yard = new();

    public void Dispose() => yard.Dispose();

    [Theory]
    [InlineData(HeroId, true, "PunchLeft")]
    [InlineData(HeroId, false, "ForceKick")]
    [InlineData(Bystander, true, "ForceKick")]
    public void A_robot_boxes_with_a_robot_and_kicks_all_who_are_smaller(int target, bool isHeroRobot, string clip)
    {
        // Gives the hero's ID when asked for it and the robot flag for any other question, so the
        // controller must ask for nothing else that needs another type.
        var hero = Oracle.Make<IPlayerManager>((question, _) => question == nameof(IPlayerManager.GetPlayerID) ? HeroId : isHeroRobot);
        var ground = MissionLayers.Ground(yard.World.Layers);
        var robot = new HumanoidFightController(yard.Find<IUniversalDialer>(), ground, yard.Find<ISoundManager>(), yard.Find<IExplosionManager>(), hero,
            yard.Find<FightTurns>())
        {
            IsFighterTransformer = true,
        };
        // The robot borrows the hero's body, whose animator then tells which move was chosen: the
        // clip set for the second punch is the one to be played.
        var body = (ComplexPlayerPresenter)yard.Player.GetCurrentPlayerPresenter();
        using var _ = yard.World.Enter();
        robot.Init(body.Rigidbody, body.Animator, 1, body);
        robot.SetMeleeFightMoveInfos(
            [new() { HitAnimation = "PunchLeft" }, new() { HitAnimation = "ForceKick", MoveType = MeleeMoveType.finishMoveStand }]);
        robot.SetTarget(target, Vector3.UnitZ);
        robot.MoveAndAttackProcess();
        Assert.Equal(clip, body.Animator.GetClip(HumanoidAnimationsContainer.PunchTwoAnimationName)!.Name);
    }

    [Fact]
    public void The_body_that_is_chosen_in_the_menu_is_his_from_then_on()
    {
        using var yard = new Yard();
        yard.Hold("Escape", 0.1);
        foreach (string control in (string[])["Who are you?", "Stevedore", "That is me"])
        {
            yard.World.Interface.Find(control)!.TakeFocus();
            yard.Hold("Enter", 0.1);
            yard.Run(0.1);
        }
        Assert.EndsWith("people/stevedore", yard.Body.Renderer!.Model!.Name);
        yard.Do("push 0 0 2");
        Assert.EndsWith("people/stevedore", yard.Body.Renderer!.Model!.Name);
    }

    [Fact]
    public void A_changing_robot_is_solid_in_one_shape_at_a_time()
    {
        using var _ = yard.World.Enter();
        var model = Add("Robot");
        var helper = model.Add(new TransformerModelHelper
        {
            VehicleColliders = [model.Add(new BoxCollider { Size = new(2, 2, 4) })],
            RobotColliders = [model.Add(new CapsuleCollider { Height = 8 })],
        });
        helper.VehicleColliderOn();
        // The box reaches 2 along Z and 1 along Y, so it holds the point at 1.5 but not the one at
        // 3. The capsule reaches 4 along Y and is too slim for the first point, which turns the
        // answers round.
        Assert.Equal((true, false), (IsSolidAt(new(0, 0, 1.5f)), IsSolidAt(new(0, 3, 0))));
        helper.RobotColliderOn();
        Assert.Equal((false, true), (IsSolidAt(new(0, 0, 1.5f)), IsSolidAt(new(0, 3, 0))));

        bool IsSolidAt(Vector3 offset)
        {
            var place = model.Transform.ToWorld(offset);
            // The ray runs from five units beside the point to the point itself, so it is blocked
            // only if something solid lies on that way.
            return yard.World.Physics.IsBlocked(place + Vector3.UnitX * 5, place, MissionLayers.Ground(yard.World.Layers));
        }
    }

    [Fact]
    public void A_shield_shows_its_last_three_hits_on_the_side_they_came_from()
    {
        using var _ = yard.World.Enter();
        var surface = Add("Shield").Add(new ModelRenderer());
        surface.Transform.LocalScale = new(4);
        var shield = surface.Object.Add(new PowerShield());
        // Four hits for three marks: the last takes the place of the first. A mark lies against
        // the direction of its hit at half the scale of 4, so -X * 9 gives (2, 0, 0), and the
        // length of 9 plays no part.
        foreach (var way in (Vector3[])[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitX * 9]) shield.OnHit(way);
        var marks = LookNames.HitPoints.Select(name => surface.Values.Find(name)!.Value.AsVector3() - surface.Transform.Position);
        Assert.Equal([new(2, 0, 0), new(0, -2, 0), new(0, 0, -2)], marks);
    }

    [Fact]
    public void What_must_not_outlast_its_mission_stops_when_that_is_left_and_not_with_a_location()
    {
        var scenes = yard.Find<ILoadSceneManager>();
        using var entered = yard.World.Enter();
        var crowd = Add("Crowd");
        // Creating it is enough to tie the crowd to the scene manager, so the result is not kept.
        // The location is unloaded first, to show that it alone leaves the crowd active.
        _ = new OnSceneUnloadInstanceDisabler(crowd, scenes);
        scenes.UnloadScene(scenes.GetCurrentLocationName());
        Assert.True(crowd.IsActive);
        scenes.UnloadScene(scenes.GetCurrentMissionName());
        Assert.False(crowd.IsActive);
    }

    private SceneObject Add(string name)
    {
        var thing = yard.World.Scenes.Active.AddObject(name);
        thing.Transform.Position = new(0, 20, 0);
        return thing;
    }
}
