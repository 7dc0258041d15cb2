/*
 * Checks the order in which one context resolves its beans. PostResolveDependency and injected
 * fields both put a bean after what it needs, and beans that are free at the same time keep the
 * order of registration. A loop of injected fields is no error: it is broken at the bean
 * registered first, and the log says so. All beans hang below one inactive holder, and the order
 * is read from the "resolved" lines of the diary.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Tests.Bindora;

public class StartOrderTests
{
    private interface IG : IBean;

    [PostResolveDependency(typeof(B), typeof(C), typeof(D))]
    private sealed class A(Diary diary) : Witness(diary);

    /// <summary>
    /// Names an interface; the wait is for G, which implements it.
    /// </summary>
    [PostResolveDependency(typeof(IG))]
    private sealed class B(Diary diary) : Witness(diary);

    [PostResolveDependency(typeof(D), typeof(IG))]
    private sealed class C(Diary diary) : Witness(diary);

    private sealed class D(Diary diary) : Witness(diary);

    private sealed class G(Diary diary) : Witness(diary), IG;

    /// <summary>Stands behind the loop of the next two and is registered first.</summary>
    private sealed class Menu(Diary diary) : Witness(diary)
    {
        [Inject] public readonly Shop Shop = null!;
    }

    private sealed class Shop(Diary diary) : Witness(diary)
    {
        [Inject] public readonly Preview Preview = null!;
    }

    private sealed class Preview(Diary diary) : Witness(diary)
    {
        [Inject] public readonly Shop Shop = null!;
    }

    [Fact]
    public void Beans_start_after_what_they_need_and_loops_of_acquaintance_start_in_order()
    {
        using var test = new TestWorld();
        var diary = new Diary();
        var context = new SceneContext();
        test.Begin(scene =>
        {
            var holder = scene.AddObject("Holder");
            // Nothing below the holder can wake by itself before the context takes it.
            holder.IsActive = false;
            Component[] beans =
                [new A(diary), new B(diary), new C(diary), new D(diary), new G(diary), new Menu(diary), new Preview(diary), new Shop(diary)];
            foreach (var bean in beans)
                holder.AddChild(bean.GetType().Name).Add(bean);
            context.SingletonBeanPresetObjects.Add(holder);
        }, context);
        string[] order = [.. diary.Take().Where(line => line.EndsWith(" resolved")).Select(line => line.Split(' ')[0])];
        // D and G need nothing and come first, then B and C, then A. Preview and Shop need each
        // other, so Preview goes first as the earlier one, and Menu waits for Shop although it is
        // registered before both.
        Assert.Equal(["D", "G", "B", "C", "A", "Preview", "Shop", "Menu"], order);
        Assert.Contains(test.World.Log.Recent(), line => line.Text.StartsWith("Preview (") && line.Text.Contains("starts before Shop"));
    }
}
