using Halyard.Engine.Sound;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Sound.Radio;

[Database("stations", "RadioStation")]
public sealed class RadioStationInfo : ContentInfo
{
    public RadioType TypeOfRadio { get; init; }

    /// <summary>Name of an icon.</summary>
    [SelectiveString(KeyLists.Icons)]
    public string LogoSprite { get; init; } = "";

    /// <summary>Titles of the tracks for the player.</summary>
    public string[] Tracks { get; init; } = [];

    /// <summary>Names of the tracks' sounds, in order.</summary>
    [SelectiveString("SoundTypes")]
    public string[] AudioClips { get; init; } = [];

    public void FillAudioList(List<SoundClip> listForFill, SoundLibrary library)
    {
        listForFill.Clear();
        foreach (string name in AudioClips)
            if (library.Find(name) is { } track) listForFill.Add(track.Clips[0]);
    }
}
