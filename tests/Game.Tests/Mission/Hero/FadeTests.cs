/*
 * Drives a transparency handler by hand over a body with a gun two levels below it, and reads the
 * alpha of both renderers after each step.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Tests.Mission.Hero;

public class FadeTests
{
    [Fact]
    public void Whom_the_camera_touches_fades_with_what_he_carries_and_what_he_lets_go_is_seen_again()
    {
        using var test = new TestWorld();
        var body = test.AddObject("Body").Add(new ModelRenderer());
        var gun = body.Object.AddChild("Hand").AddChild("Gun").Add(new ModelRenderer());
        var fading = new TransparencyHandler(1, Curve.Lines((0, 1), (1, 0)));
        fading.SetMaterials([body]);
        fading.Process(0.25f);
        Assert.Equal((0.25f, 0.25f), (AlphaOf(body), AlphaOf(gun)));

        // Once out of the body's hierarchy, the gun has to get its full alpha back at the next
        // Process, while the body stays faded.
        gun.Object.SetParent(null);
        fading.Process(0.25f);
        Assert.Equal((0.25f, 1), (AlphaOf(body), AlphaOf(gun)));
        fading.Process(2);
        Assert.Equal(1, AlphaOf(body));
    }

    /// <summary>
    /// A renderer without a colour among its values counts as opaque.
    /// </summary>
    private static float AlphaOf(Renderer renderer) => renderer.Values.Find(LookNames.Colour)?.W ?? 1;
}
