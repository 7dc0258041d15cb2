/*
 * Asks the shadow manager for shadows on a small slab high above the yard and looks at the sprites
 * that result. A shadow has to be asked for again and again under the same id, or it lapses after
 * its lifetime; the tests therefore ask from within the yard's frames. The hero has a shadow of
 * his own, which is kept apart by its distance from the slab.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Location;

public sealed class ShadowTests : IDisposable
{
    private const int FirstId = 100_000;

    /// <summary>The top of a slab that hangs above the yard.</summary>
    private static readonly Vector3 Stage = new(0, 100, 0);

    private static readonly FakeShadowSettings Black = new(Vector3.Zero, Vector3.One, MaxAlpha: 1, ShadowPrototype.Npc);

    private readonly Yard yard = new();

    /// <summary>
    /// The sprites are copied first and then filtered, and this happens anew at each use, so the
    /// result shows the present frame and includes the hero's spot.
    /// </summary>
    private IEnumerable<SpriteRenderer> Spots => yard.World.Picture.Sprites.All.ToArray().Where(sprite => sprite.Object.Name.StartsWith("Shadow"));

    public void Dispose() => yard.Dispose();

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(0.5f, 0, 0.5f)]
    [InlineData(0, 60, 0)]
    [InlineData(1.5f, 0, 0)]
    public void A_shadow_pales_with_height_and_slope(float height, float slope, float darkness)
    {
        AddStage(slope);
        yard.Run(1, () => Ask(FirstId, Stage + Vector3.UnitY * height));
        // The sum makes a missing spot and a fully transparent one count alike as 0, so the test
        // does not depend on which of the two the manager chooses.
        Assert.Equal(darkness, Spots.Where(IsOnStage).Sum(spot => spot.Colour.W), 0.03f);
    }

    [Fact]
    public void Only_so_many_have_one_and_only_while_they_ask()
    {
        AddStage(slope: 0);
        yard.Run(0.1, () =>
        {
            // Twice as many ids ask in each frame as there may be shadows, and the hero's own is
            // part of the count too.
            for (int i = 0; i < 2 * FakeShadowManager.MaxShadows; i++) Ask(FirstId + i, Stage);
        });
        Assert.Equal(FakeShadowManager.MaxShadows, Spots.Count());

        // Nobody asks for the slab's shadows any longer, and a little more than their lifetime
        // passes.
        yard.Run(FakeShadowManager.ShadowLifeTime + 0.05);
        Assert.True(Vector3.Distance(yard.Place, Assert.Single(Spots).Transform.Position) < 0.1f, "The hero keeps his.");
    }

    [Fact]
    public void That_of_a_motorbike_does_not_lie_on_its_saddle()
    {
        yard.World.Commands.Run("spawn Vehicle/Moto/Chopper 4");
        yard.Run(1);
        // One spot is the hero's and one the motorbike's; both have to lie on the ground, at most
        // 5 centimetres up.
        Assert.Equal(2, Spots.Count());
        Assert.All(Spots, spot => Assert.InRange(spot.Transform.Position.Y, 0, 0.05f));
    }

    [Fact]
    public void Whoever_is_removed_as_time_stands_still_leaves_none()
    {
        AddStage(slope: 0);
        var owner = yard.World.Scenes.Active.AddObject("Owner");
        owner.Transform.Position = Stage;
        yard.Run(0.1, () => Ask(FirstId, Stage, owner));
        Assert.Contains(Spots, IsOnStage);

        // With time at a standstill the shadow cannot lapse by age, so its disappearance below can
        // only come from the removal of its owner.
        yard.World.Clock.Scale = 0;
        yard.Frame();
        Assert.Contains(Spots, IsOnStage);
        owner.Destroy();
        yard.Frame();
        Assert.DoesNotContain(Spots, IsOnStage);
    }

    private static bool IsOnStage(SpriteRenderer spot) => Vector3.Distance(spot.Transform.Position, Stage) < 1;

    private void AddStage(float slope)
    {
        var slab = yard.World.Scenes.Active.AddObject("Stage");
        slab.Transform.Place(Stage, Rotations.Euler(slope, 0, 0));
        // The slab is 2 centimetres thick, so its middle, which is at Stage, is almost its top.
        slab.Add(new BoxCollider { Size = new(4, 0.02f, 4) });
    }

    private void Ask(int id, Vector3 place, SceneObject? owner = null)
        => yard.World.Scenes.FindComponent<IFakeShadowManager>()!.DrawShadow(id, new(place, Quaternion.Identity, Vector3.UnitZ, owner), Black);
}
