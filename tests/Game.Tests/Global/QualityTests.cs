/*
 * Checks how IQualityManager picks and changes its preset in a simulated world. Begin puts the
 * manager into a scene with the services it is tested with, and Machine fixes the memory size so
 * that the real computer has no say. One test plays frames at made-up rates and sees where the
 * manager settles, one switches single effects, and one reads the list of presets offered under
 * little memory.
 */
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Tests.Global;

public class QualityTests
{
    private sealed class Machine : QualityManager
    {
        public int Memory { get; init; } = 16_000;

        protected override int GetSystemMemorySize() => Memory;
    }

    /// <summary>
    /// Each number is the frame rate the machine reaches at the preset of that index. With "60 39
    /// 30 20" play starts at index 2 with 30 frames a second and must settle at 1, where 39 are
    /// reached.
    /// </summary>
    [Theory]
    [InlineData("200 120 100 80", 3)]
    [InlineData("60 60 60 40", 2)]
    [InlineData("80 60 45 30", 2)]
    [InlineData("60 39 30 20", 1)]
    [InlineData("40 30 20 10", 0)]
    [InlineData("200 120 100 80", 0, false)]
    public void The_best_preset_that_the_machine_can_draw_is_found_once(string ratesOfPresets, int best, bool hasCard = true)
    {
        using var test = new TestWorld();
        test.World.Picture.IsDrawnByProcessor = !hasCard;
        test.World.Scenes.WaitsForPreparation = false;
        float[] rates = [.. ratesOfPresets.Split(' ').Select(float.Parse)];
        var quality = Begin(test, new() { DefaultConfigIndex = 2 }, measures: true).GetBean<IQualityManager>();
        Play(60);
        Assert.Equal(best, quality.GetCurrentConfigIndex());
        // A choice by hand must last: every preset now runs at 200 frames a second, yet another
        // minute of play may not move the index from 0.
        quality.SetConfig(0);
        rates = [200, 200, 200, 200];
        Play(60);
        Assert.Equal(0, quality.GetCurrentConfigIndex());

        void Play(double seconds)
        {
            // The rate is looked up anew for each frame, so a change of preset alters the very
            // next frame's length; 100 frames a second make frames of 0.01 seconds.
            for (double end = test.World.Clock.RealNow + seconds; test.World.Clock.RealNow < end;) test.World.Frame(1 / rates[quality.GetCurrentConfigIndex()]);
        }
    }

    [Fact]
    public void Single_effects_can_be_switched_until_another_preset_is_chosen()
    {
        using var test = new TestWorld();
        var quality = Begin(test, new()).GetBean<IQualityManager>();
        int changes = 0;
        quality.AddListener<QualityChangeEvent>(_ => changes++, EventContextType.Global);
        Assert.Equal((1, PictureQuality.Medium), (quality.GetCurrentConfigIndex(), test.World.Picture.Quality));
        foreach (var effect in Enum.GetValues<PictureEffect>())
        {
            bool isOn = quality.IsEffectOn(effect);
            quality.SwitchEffect(effect, !isOn);
            Assert.Equal(!isOn, quality.IsEffectOn(effect));
            Assert.NotEqual(PictureQuality.Medium, test.World.Picture.Quality);
            // Switching back lets the next effect start from the unchanged preset.
            quality.SwitchEffect(effect, isOn);
        }
        quality.SwitchEffect(PictureEffect.Bloom, false);
        quality.SetConfig(2);
        quality.SetConfig(2);
        // Nine effects switched twice make 18 changes, then Bloom and SetConfig(2) add one each.
        // The repeated SetConfig(2) must stay silent, and a new PictureEffect alters the sum.
        Assert.Equal((PictureQuality.High, 2 * 9 + 2), (test.World.Picture.Quality, changes));
        Assert.Throws<ArgumentOutOfRangeException>(() => quality.SetConfig(4));
    }

    [Fact]
    public void A_machine_with_little_memory_is_spared_the_greater_presets()
    {
        using var test = new TestWorld();
        var quality = Begin(test, new() { Memory = 1500 }).GetBean<IQualityManager>();
        Assert.Equal(["QualityLow", "QualityMedium"], quality.GetAvailableConfigsLocalizationKeys());
    }

    private static SceneContext Begin(TestWorld test, Machine machine, bool measures = false) => test.Begin(scene =>
    {
        var holder = scene.AddObject("Services");
        holder.Add(new DatabaseManager());
        holder.Add(new ForgetfulPreferences());
        holder.Add(new RemoteConfigManager());
        holder.Add(machine);
        if (measures) holder.Add(new FPSMetricManager());
    }, new() { IsTestContext = true });
}
