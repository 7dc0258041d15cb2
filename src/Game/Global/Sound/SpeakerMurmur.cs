using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound;

/// <summary>
/// The murmur under a line of a talk. A speaker's recording is a row of whole phrases, and each clause of the text gets the one that is as long as it, from its
/// first syllable to its last.
/// </summary>
internal sealed class SpeakerMurmur(ISoundManager soundManager)
{
    /// <summary>Seconds of silence after each phrase of the recording.</summary>
    private const float PhraseGap = 0.1f;

    /// <summary>Factor by which somebody speaks quicker and higher, or slower and lower, so that a phrase is as long as its clause.</summary>
    private const float MostTempo = 1.09f;

    /// <summary>Seconds in which a voice begins, and in which it runs out of breath.</summary>
    private const float AttackSeconds = 0.01f, BreathSeconds = 0.05f;

    /// <summary>Factor of the volume that gives a voice on the telephone back what the line takes from it.</summary>
    private const float PhoneVolume = 2.3f;

    /// <summary>How far the voice rises in the last seconds of a question, and how much quicker and higher somebody insists, as shares.</summary>
    private const float QuestionRise = 0.26f, QuestionSeconds = 0.4f, Haste = 0.08f;

    /// <summary>The phrases of the recording in their order, with their melodies and seconds.</summary>
    private static readonly (Melody Melody, float Seconds)[] Phrases =
    [
        .. Row(Melody.States, 0.22f, 0.4f, 0.6f, 0.85f, 1.1f, 1.35f, 1.6f, 1.95f, 2.4f), .. Row(Melody.Asks, 0.45f, 0.8f, 1.2f, 1.7f, 2.3f),
        .. Row(Melody.Insists, 0.25f, 0.5f, 0.9f, 1.3f, 1.8f, 2.4f),
    ];

    private List<Clause> clauses = [];
    private (string Sound, float Pitch, Tone Tone) voice;
    private double begun;
    private float pitch, silentAt;
    private int next, phrase = -1, sound = -1;

    /// <summary>Takes a line, which begins at a moment. Somebody who is angry insists on all of it.</summary>
    public void Begin(List<Clause> line, (string Sound, float Pitch) speaker, Tone tone, bool isAngry, double start)
    {
        Stop();
        clauses = isAngry ? line.ConvertAll(clause => clause with { Melody = Melody.Insists }) : line;
        (voice, begun, next) = ((speaker.Sound, speaker.Pitch, tone), start, 0);
    }

    /// <summary>Begins the line at once, if it has not begun yet.</summary>
    public void StartBy(double now) => begun = Math.Min(begun, now);

    public void Update(double now)
    {
        float time = (float)(now - begun);
        if (next < clauses.Count && time >= clauses[next].Start) Speak(clauses[next++]);
        if (next == 0 || sound < 0) return;
        var clause = clauses[next - 1];
        float left = silentAt - time;
        float volume = voice.Tone == Tone.Telephone ? PhoneVolume : 1;
        soundManager.SetVolume(sound, volume * Math.Clamp(Math.Min((time - clause.Start) / AttackSeconds, left / BreathSeconds), 0, 1));
        if (clause.Melody == Melody.Asks) soundManager.SetPitch(sound, pitch * (1 + QuestionRise * Math.Clamp(1 - left / QuestionSeconds, 0, 1)));
        if (left <= 0) Silence();
    }

    public void Stop()
    {
        Silence();
        clauses = [];
        next = 0;
    }

    private void Silence()
    {
        soundManager.Stop(sound);
        sound = -1;
    }

    private void Speak(Clause clause)
    {
        Silence();
        float usual = voice.Pitch * (clause.Melody == Melody.Insists ? 1 + Haste : 1);
        phrase = Choose(clause.Melody, clause.Seconds * usual);
        float seconds = Phrases[phrase].Seconds;
        pitch = Math.Clamp(seconds / clause.Seconds, usual / MostTempo, usual * MostTempo);
        silentAt = clause.Start + seconds / pitch;
        if (next < clauses.Count) silentAt = Math.Min(silentAt, clauses[next].Start);
        sound = soundManager.Play(voice.Sound, 0);
        soundManager.SetParams(sound, 0, pitch);
        soundManager.SetTone(sound, voice.Tone);
        soundManager.SetPlayTime(sound, Phrases[..phrase].Sum(before => before.Seconds + PhraseGap));
    }

    /// <summary>Finds the phrase that is nearest to a length, but never the last one again.</summary>
    private int Choose(Melody melody, float seconds)
    {
        int best = -1;
        for (int i = 0; i < Phrases.Length; i++)
        {
            if (Phrases[i].Melody != melody || i == phrase) continue;
            if (best < 0 || Math.Abs(Phrases[i].Seconds - seconds) < Math.Abs(Phrases[best].Seconds - seconds)) best = i;
        }
        return best;
    }

    private static IEnumerable<(Melody Melody, float Seconds)> Row(Melody melody, params float[] seconds) => seconds.Select(length => (melody, length));
}
