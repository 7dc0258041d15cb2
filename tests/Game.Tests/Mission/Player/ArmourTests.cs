/*
 * Checks the bubble that surrounds the player while he has armour: its colour, opacity, size and
 * place, first on foot and then at the wheel. It is one long run, so the steps depend on their
 * order: each loss is taken from what the step before has left.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Player;

public sealed class ArmourTests
{
    [Fact]
    public void A_bubble_tells_what_is_left_flares_at_a_loss_sinks_at_the_wheel_and_goes_with_the_armour()
    {
        using var track = new Track();
        var yard = track.Yard;
        var shield = yard.World.Scenes.FindComponent<PlayerShieldVisualManager>()!;
        Assert.Null(shield.Shown);
        yard.Do("armour 100");
        yard.Run(2);
        var full = Bubble().Colour;
        Assert.True(full.Z > full.X);
        Assert.Equal(1.5f * yard.Player.GetModelHeight(), Bubble().Size.X, 0.05f);
        Assert.Equal(yard.Player.GetModelHeight() / 2, Height(), 0.05f);
        // Nobody walks about in a ring for minutes.
        yard.Run(5);
        Assert.Equal(0, Bubble().Colour.W);

        // Nine tenths go, so about 10 of the 100 are left. The flare is read after 0.1 seconds as
        // opacity above that of the full bubble; 1.5 seconds later the opacity is back and only
        // the colour tells of the loss.
        Lose(yard.Player.GetPlayerArmor() * 0.9f);
        yard.Run(0.1);
        Assert.InRange(Bubble().Colour.W - full.W, 0.25f, 0.45f);
        yard.Run(1.5);
        var low = Bubble().Colour;
        Assert.True(low.X > low.Z);
        Assert.Equal(full.W, low.W, 0.01f);

        track.Drive(Track.Saloon);
        yard.Run(1.5);
        // It comes nearer to the eye as well, or the vehicle would hide it.
        var (driver, eye) = (yard.Player.GetCurrentPlayerPresenter().GetTransform().Position, yard.Eye.Transform.Position);
        Assert.InRange(Vectors.Angle(Bubble().Transform.Position - driver, eye - driver), 0, 3);
        Lose(yard.Player.GetPlayerArmor());
        yard.Run(0.1);
        Assert.Null(shield.Shown);

        // Reads Shown again at each call, so the checks follow the bubble of the moment, and a
        // missing one fails with a clear message.
        SpriteRenderer Bubble() => shield.Shown ?? throw new InvalidOperationException("There is no bubble.");
        float Height() => Bubble().Transform.Position.Y - yard.Player.GetCurrentPlayerPresenter().GetTransform().Position.Y;
        void Lose(float pieces) => track.Do(() => yard.Player.AddArmor(-pieces));
    }
}
