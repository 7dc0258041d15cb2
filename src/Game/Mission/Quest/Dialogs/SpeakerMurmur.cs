using Halyard.Engine.Maths;
using Halyard.Engine.Sound;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>
/// The murmur under a line of a talk. A speaker's recording is a row of phrases of one length, and each clause of the text gets the end of one, so
/// that its melody comes to its close.
/// </summary>
internal sealed class SpeakerMurmur(ISoundManager soundManager, RandomSource random)
{
    /// <summary>Seconds of a phrase in the recording, and of the silence at its end.</summary>
    private const float PhraseSeconds = 3.2f, PhraseGap = 0.06f;

    /// <summary>Seconds in which a voice begins, and in which it runs out of breath.</summary>
    private const float AttackSeconds = 0.03f, BreathSeconds = 0.1f;

    /// <summary>Factor of the volume that gives a voice on the telephone back what the line takes from it.</summary>
    private const float PhoneVolume = 1.5f;

    /// <summary>How far the voice rises in the last seconds of a question, and how much quicker and higher somebody insists, as shares.</summary>
    private const float QuestionRise = 0.26f, QuestionSeconds = 0.4f, Haste = 0.08f;

    /// <summary>Where the phrases of each melody begin in the recording, and where the last ones end.</summary>
    private static readonly int[] Phrases = [0, 4, 6, 8];

    private List<Clause> clauses = [];
    private (string Sound, float Pitch, Tone Tone) voice;
    private double begun;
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
        float left = clause.Start + clause.Seconds - time;
        float volume = voice.Tone == Tone.Telephone ? PhoneVolume : 1;
        soundManager.SetVolume(sound, volume * Math.Clamp(Math.Min((time - clause.Start) / AttackSeconds, left / BreathSeconds), 0, 1));
        if (clause.Melody == Melody.Asks) soundManager.SetPitch(sound, voice.Pitch * (1 + QuestionRise * Math.Clamp(1 - left / QuestionSeconds, 0, 1)));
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
        int last = phrase, first = Phrases[(int)clause.Melody], end = Phrases[(int)clause.Melody + 1];
        do phrase = random.Range(first, end);
        while (phrase == last);
        sound = soundManager.Play(voice.Sound, 0);
        float pitch = voice.Pitch * (clause.Melody == Melody.Insists ? 1 + Haste : 1);
        soundManager.SetParams(sound, 0, pitch);
        soundManager.SetTone(sound, voice.Tone);
        soundManager.SetPlayTime(sound, (phrase + 1) * PhraseSeconds - PhraseGap - clause.Seconds * pitch);
    }
}
