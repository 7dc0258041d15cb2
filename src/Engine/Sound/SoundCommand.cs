/*
 * Keeps hold of one source and destroys its object at the start of each run, before the name is
 * looked up, so that an unknown name ends the last sound too.
 */
using Halyard.Engine.Development;

namespace Halyard.Engine.Sound;

/// <summary>The console command that plays any sound of the game.</summary>
internal sealed class SoundCommand(World world) : Command("sound", "Attack/Pistol/Normal: plays a sound at the listener's ear; without a name it ends")
{
    private SoundSource? source;

    public override string Run(CommandWords words)
    {
        source?.Object.Destroy();
        source = null;
        if (words.Count == 0) return "";
        var set = world.Sound.Library.Find(words.Text) ?? throw new CommandException($"There is no sound \"{words.Text}\".");
        source = world.Scenes.Kept.AddObject("Sound").Add(new SoundSource()).Use(set.Category);
        // Use has just set this to 1 if the category has a range, so the override must come after
        // it.
        source.SpatialBlend = 0;
        source.Clip = world.Random.Pick(set.Clips);
        source.Loops = set.Loops;
        source.Play();
        return source.Clip.Name;
    }
}
