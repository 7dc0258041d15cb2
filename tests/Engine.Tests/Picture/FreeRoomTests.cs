/*
 * Checks which boxes count as standing between a camera and the person it looks at, with one row
 * for each kind of obstacle.
 */
using System.Numerics;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Tests.Picture;

public sealed class FreeRoomTests
{
    /// <summary>The camera stands at a height of 1.5 m and looks at somebody ahead.</summary>
    [Theory]
    [InlineData("a bench beside the camera", 0.8f, 0, 0.3f, 0.9f, 0, true)]
    [InlineData("a bench farther aside", 2, 0, 0.3f, 0.9f, 0, false)]
    [InlineData("a van halfway", 0, 2, 1, 2, 0, true)]
    [InlineData("a van behind the speaker", 0, 6, 1, 2, 0, false)]
    [InlineData("a manhole cover", 0, 0, 0.5f, 0.05f, 0, false)]
    [InlineData("a cypress before the camera", 0.5f, 1, 1.2f, 9, 0.2f, true)]
    [InlineData("a thin tree on a long way", 0, 12.5f, 0.1f, 9, 0.1f, true, 20)]
    [InlineData("a broad tree whose crown hangs over them", 2.5f, 2, 4, 9, 0.2f, false)]
    public void What_stands_before_the_camera_is_in_its_way(string what, float x, float z, float halfWidth, float height, float trunk, bool isInTheWay,
        float distance = 4)
    {
        // The line of sight runs along z at a height of 1.5, so the manhole cover stays far below
        // it. The broad crown spans x from -1.5 to 6.5 and crosses the line, yet with a trunk
        // given it must not count.
        var room = new FreeRoom(new(0, 1.5f, 0), new(0, 1.5f, distance), 0.4f);
        var place = Matrix4x4.CreateTranslation(x, 0, z);
        Assert.True(isInTheWay == room.IsTouchedBy(new(new(-halfWidth, 0, -halfWidth), new(halfWidth, height, halfWidth)), place, trunk), what);
    }
}
