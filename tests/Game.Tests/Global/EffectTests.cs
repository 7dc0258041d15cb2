using System.Numerics;
using Halyard.Engine.Particles;
using Halyard.Game.Common.Pools;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Interface.Options;

namespace Halyard.Game.Tests.Global;

public sealed class EffectTests : IDisposable
{
    private readonly TestWorld test = new();
    private readonly VFXManager effects = new();
    private readonly ForgetfulPreferences preferences = new();

    public EffectTests() => test.Begin(scene =>
    {
        scene.AddObject("Pools").Add(new PoolManager());
        scene.AddObject("Preferences").Add(preferences);
        scene.AddObject("Effects").Add(effects);
    });

    private IEnumerable<ParticleSystem> Copies(string name)
        => test.World.Picture.Particles.All.ToArray().Select(particles => particles.Object).Distinct()
            .Where(thing => thing.Name.Contains(name)).Select(thing => thing.Get<ParticleSystem>());

    public void Dispose() => test.Dispose();

    [Fact]
    public void Each_muzzle_has_its_own_fire_and_all_sparks_share_one_copy()
    {
        for (int i = 0; i < 2; i++)
        {
            var muzzle = new ParentedVFXParameters();
            muzzle.Set("Muzzle fire/Bullet/Small", test.AddObject("Muzzle").Transform, new(0, 0, 0.1f));
            effects.EmitEffect(muzzle);
            effects.EmitEffect(muzzle);
            var sparks = new SimpleDirectedVFXParameters("Hit/Sparks");
            sparks.Set(new(i, 1, 0), Vector3.Zero);
            effects.EmitEffect(sparks);
        }
        Assert.Equal(["Muzzle", "Muzzle"], Copies("Muzzle fire").Select(copy => copy.Object.Parent!.Name));
        Assert.Equal(new Vector3(1, 1, 0), Copies("Hit/Sparks").Single().Transform.Position);
    }

    [Fact]
    public void A_level_up_goes_back_to_its_pool_and_a_lost_parent_leaves_nothing_behind()
    {
        var hero = test.AddObject("Hero");
        var levelUp = new ParentedVFXParameters();
        levelUp.Set("LevelUp/Player", hero.Transform);
        effects.PlayEffect(levelUp);
        test.Step(100);
        Assert.Single(Copies("LevelUp"));
        test.Step(60);
        Assert.Empty(Copies("LevelUp"));

        effects.PlayEffect(levelUp);
        hero.Destroy();
        test.Step(2);
        Assert.Empty(Copies("LevelUp"));
        levelUp.Set("LevelUp/Player", test.AddObject("Hero").Transform);
        effects.PlayEffect(levelUp);
        Assert.Single(Copies("LevelUp"));
    }

    [Fact]
    public void Blood_can_be_hidden_and_unknown_names_are_ignored()
    {
        var hit = new SimpleDirectedVFXParameters("Hit/Blood");
        effects.HideBlood(true);
        effects.EmitEffect(hit);
        foreach (string name in (string[])["None", "", "Hit/Nothing"]) effects.PlayEffect(new VFXParameters(name));
        effects.HideBlood(false);
        preferences.SaveValue(OptionsKeysContainer.ShowBlood, false);
        effects.EmitEffect(hit);
        Assert.Empty(Copies("Hit/Blood"));
        Assert.Empty(Copies("Effect"));
        preferences.SaveValue(OptionsKeysContainer.ShowBlood, true);
        effects.EmitEffect(hit);
        Assert.True(Copies("Hit/Blood").Single().Count > 0);
        Assert.Throws<WrongVFXParametersException>(() => effects.EmitEffect(new VFXParameters("Hit/Blood")));
    }

    [Fact]
    public void A_bolt_runs_from_end_to_end_and_goes_out()
    {
        var bolt = new SimpleLightningVFXParameters("Shot tracer/ElectroTracer");
        bolt.Set(Vector3.Zero, new(0, 0, 10));
        effects.EmitEffect(bolt);
        test.Step(2);
        var line = test.World.Picture.Strips.All.ToArray().Single(strip => strip.Object.Name.Contains("Electro"));
        Assert.Equal((33, Vector3.Zero, new Vector3(0, 0, 10)), (line.Count, line.Points[0].Position, line.Points[32].Position));
        foreach (var point in line.Points) Assert.InRange(new Vector2(point.Position.X, point.Position.Y).Length(), 0, 3.2f);
        test.Step(20);
        Assert.False(line.IsRunning);
    }
}
