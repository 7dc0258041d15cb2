using Halyard.Engine.Animation;

namespace Halyard.Game.Global.Quests.Records;

public enum DialogSpeakerType { Player = 0, StaticPoint = 1, QuestActor = 2, OnlyPhone = 3, ActorAndStaticPoint = 4 }

/// <summary>A line of a talk. The fields that are written decide what kind of speaker says it.</summary>
public class TaskDialogLocalizedReplica
{
    /// <summary>The hero, wherever a file names a character.</summary>
    public const string Hero = "Hero";

    /// <summary>Text key of his own name.</summary>
    public const string HeroName = "Ivo Marl";

    public TaskDialogLocalizedReplica(QuestData data)
    {
        QuestActor = data.Name("who", NameKind.Person, "");
        SpeakerName = data.Name("name", NameKind.Text, "");
        SpeakerPoint = data.FindPoint("at");
        StandingPoint = data.FindPoint("stands");
        Replica = data.Name("says", NameKind.Text);
        PhoneActivationDistance = data.Number("phoneActivationDistance", 10);
        Expression = new(data.Number("mood", 0), data.Number("anger", 0), data.Number("worry", 0));
        IsDark = data.Flag("dark");
        ShowsMap = data.Flag("map");
        SpeakerType = (QuestActor, SpeakerPoint) switch
        {
            (Hero, _) => DialogSpeakerType.Player,
            ("", null) => DialogSpeakerType.OnlyPhone,
            ("", _) => DialogSpeakerType.StaticPoint,
            (_, null) => DialogSpeakerType.QuestActor,
            _ => DialogSpeakerType.ActorAndStaticPoint,
        };
    }

    public DialogSpeakerType SpeakerType { get; }

    public string QuestActor { get; }

    /// <summary>Text key of the name of a speaker who is no quest actor.</summary>
    public string SpeakerName { get; }

    public QuestPoint? SpeakerPoint { get; }

    /// <summary>Where the speaker stands during this talk, if not at his usual place.</summary>
    public QuestPoint? StandingPoint { get; }

    /// <summary>Text key of the line.</summary>
    public string Replica { get; }

    /// <summary>Distance in metres from the hero beyond which the line comes by phone.</summary>
    public float PhoneActivationDistance { get; }

    /// <summary>The speaker's face while he says it.</summary>
    public Expression Expression { get; }

    /// <summary>Whether nobody says it, as between two scenes.</summary>
    public bool IsCard => SpeakerType == DialogSpeakerType.OnlyPhone && SpeakerName == "";

    /// <summary>Shows nothing but the line, on black.</summary>
    public bool IsDark { get; }

    /// <summary>Shows the quests that wait in the city on its map.</summary>
    public bool ShowsMap { get; }
}

/// <summary>The question before a quest, with its two answers.</summary>
public sealed class ConfirmDialogLocalizedReplica(QuestData data) : TaskDialogLocalizedReplica(data)
{
    public string TrueAnswer { get; } = data.Name("trueAnswer", NameKind.Text, "YES");
    public string TrueAnswerIcon { get; } = data.Name("trueAnswerIcon", NameKind.Icon, "check");
    public string FalseAnswer { get; } = data.Name("falseAnswer", NameKind.Text, "NO");
    public string FalseAnswerIcon { get; } = data.Name("falseAnswerIcon", NameKind.Icon, "close");
    public string AskerIcon { get; } = data.Name("askerIcon", NameKind.Icon, "quest");
}
