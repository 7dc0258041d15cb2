/*
 * Follows one model through loading, sharing and forgetting, with two objects that ask for it
 * through a LoadAssetHelper. Switching an object off or destroying it gives up its claim. The
 * model outlives the last claim for a while, so the test lets time pass and compares instances to
 * see whether it was loaded anew.
 */
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Assets;

namespace Halyard.Game.Tests.Global;

public class AssetTests
{
    private const string Pistol = "weapons/pistol_g71";

    [Fact]
    public void A_model_is_shared_by_all_who_need_it_and_forgotten_after_the_last_one()
    {
        using var test = new TestWorld();
        test.World.Build(() =>
        {
            var context = test.AddObject("Context").Add(new GlobalContext());
            var services = test.AddObject("Services");
            services.Add(new LoadAssetManager());
            context.SingletonBeanPresetObjects.Add(services);
        });
        var (first, second) = (AddThing(test), AddThing(test));
        test.World.Models.Get(Pistol);
        test.Step();
        var model = first.Model;
        Assert.NotNull(model);
        Assert.Same(model, second.Model);

        first.Object.IsActive = false;
        Assert.Null(first.Model);
        // The second object still holds the model, so even a long wait must not drop it.
        test.World.Frame(40);
        first.Object.IsActive = true;
        Assert.Same(model, first.Model);

        // One leaves properly, the other is destroyed.
        first.Object.IsActive = false;
        second.Object.Destroy();
        // Shortly after the last claim ends the model is still kept; only the long wait below
        // makes Get return a new instance.
        test.World.Frame(0.1);
        Assert.Same(model, test.World.Models.Get(Pistol));
        test.World.Frame(40);
        Assert.NotSame(model, test.World.Models.Get(Pistol));
    }

    private static ModelRenderer AddThing(TestWorld test)
    {
        var thing = test.AddObject();
        var renderer = thing.Add(new ModelRenderer());
        thing.Add(new LoadAssetHelper { Models = [(renderer, Pistol)] });
        return renderer;
    }
}
