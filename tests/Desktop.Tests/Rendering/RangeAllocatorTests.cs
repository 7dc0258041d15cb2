/*
 * Takes, frees and grows ranges; Take returns the start or -1.
 */
using Halyard.Desktop.Rendering.Stores;

namespace Halyard.Desktop.Tests.Rendering;

public sealed class RangeAllocatorTests
{
    [Fact]
    public void What_comes_back_in_any_order_becomes_one_stretch_again()
    {
        var room = new RangeAllocator(100);
        int first = room.Take(30), second = room.Take(30), third = room.Take(40);
        Assert.Equal(-1, room.Take(1));
        room.Free(first, 30);
        room.Free(third, 40);
        // 70 are free, but as 30 and 40 with the second range between them, so 60 do not fit.
        Assert.Equal(-1, room.Take(60));
        room.Free(second, 30);
        Assert.Equal(0, room.Take(100));
        room.Grow(150);
        Assert.Equal(100, room.Take(50));
    }
}
