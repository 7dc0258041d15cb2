/*
 * Fills a NativeList one by one and in bulk, past several sizes, and checks that order and content
 * survive, and that Clear leaves it usable.
 */
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

public sealed class NativeListTests
{
    [Fact]
    public void Items_stay_while_the_list_grows_and_none_is_left_once_it_is_cleared_or_freed()
    {
        using var list = new NativeList<long>();
        Assert.True(list.Span.IsEmpty);
        for (int i = 0; i < 1000; i++) list.Add(i);
        list.AddRange([.. Enumerable.Range(1000, 9000).Select(i => (long)i)]);
        Assert.Equal(Enumerable.Range(0, 10_000).Select(i => (long)i), list.Span.ToArray());
        list.Clear();
        list.Add(7);
        Assert.Equal([7], list.Span.ToArray());
        // The using statement disposes it again at the end, so a second call must do no harm.
        list.Dispose();
        Assert.Equal(0, list.Count);
    }
}
