using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>The voice of a character of the story, whose record is named by the text key of his name.</summary>
[Database("speaker-voices", "SpeakerVoice")]
public sealed class SpeakerVoice : ContentInfo
{
    /// <summary>A loop that plays under his lines.</summary>
    [SelectiveString("SoundTypes")]
    public required string Sound { get; init; }
}
