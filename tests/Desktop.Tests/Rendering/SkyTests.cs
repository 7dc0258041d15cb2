/*
 * Checks that a covered sky asked for another hour returns false from Follow, and that the next
 * uncovered call gives the same picture as a new sky that began at that hour.
 */
using Halyard.Desktop.Rendering.Lighting;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Tests.Rendering;

public sealed class SkyTests
{
    [Fact]
    public void Another_hour_never_holds_up_a_loading_screen_and_has_its_sky_once_that_has_gone()
    {
        var (noon, evening) = (SunPath.At(12), SunPath.At(19));
        Sky sky = new(), expected = new();
        sky.Follow(noon, haze: 0, isCovered: true);
        expected.Follow(evening, haze: 0, isCovered: false);

        Assert.False(sky.Follow(evening, haze: 0, isCovered: true));
        sky.Follow(evening, haze: 0, isCovered: false);
        Assert.Equal(expected.Picture, sky.Picture);
    }
}
