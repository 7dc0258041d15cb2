using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Common.Pools;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Crowd;

/// <summary>
/// Plays a walker's animation sets in turn, with their props and voices. The state machine has two groups of slots, and a new set goes into the one
/// that is not shown.
/// </summary>
public sealed class AnimatorHandler
{
    private const float SqrMinDistanceToPlayerToTalk = 100, MinAnimChangeTime = 10, MaxAnimChangeTime = 30;

    /// <summary>Seconds between two cheers of one person, or two parts of his talk, in which he listens.</summary>
    private const float ShortestSilence = 3, LongestSilence = 9;

    /// <summary>Seconds in which an arm is taken from the walk, or given back to it.</summary>
    private const float ArmSeconds = 0.45f;

    private const int TopLayer = 1, LeftArmLayer = 2;
    private static readonly string[] Greetings = ["Greet", "Wave", "Cheer", "Clap"];
    private static readonly int IsFirstSetBool = AnimationName.Hash("IsFirstSet");
    private static readonly Slots FirstSlots = new("Idle1", "Walk1", "IdleTop1", "WalkTop1"), SecondSlots = new("Idle2", "Walk2", "IdleTop2", "WalkTop2");

    private readonly INPCPresenter presenterInstance;
    private readonly Animator animator;
    private readonly AnimationMachine? originalController;
    private readonly PedestrianAnimationSetInfo[] animSet;
    private readonly IPoolManager poolManager;
    private readonly ISoundManager soundManager;
    private readonly IPlayerManager playerManager;
    private readonly RandomSource random;
    private readonly StreetVoices voices;
    private readonly PersonVoice voice;

    private SceneObject? animationStuffObject;
    private int currentSetIndex, currentSoundId = -1;
    private bool isFirstSet = true;
    private double nextAnimChangeTime;

    /// <summary>When he may talk again. It holds even if nearer voices cut him short, or two would do that to each other in every frame.</summary>
    private double silentUntil;
    private float coolTimer, topShare, leftShare;

    public AnimatorHandler(INPCPresenter presenter, PedestrianAnimationSetInfo[] sets, IPoolManager poolManager, ISoundManager soundManager,
        IPlayerManager playerManager, RandomSource random, StreetVoices voices, PersonVoice voice)
    {
        (this.voices, this.voice) = (voices, voice);
        (presenterInstance, animSet, animator) = (presenter, sets, presenter.GetAnimator());
        (this.poolManager, this.soundManager, this.playerManager, this.random) = (poolManager, soundManager, playerManager, random);
        originalController = animator.Machine;
        animator.Machine = animator.World.Animation.GetMachine(PedestrianManager.Machine);
        if (sets.Length > 0) OverrideAnimations(random.Range(0, sets.Length));
        EaseArms(share: 1);
        animator.Advance(0);
    }

    /// <summary>The running set of animations; null for somebody without sets, who has the machine's own clips.</summary>
    public PedestrianAnimationSetInfo? CurrentSet => animSet.Length > 0 ? animSet[currentSetIndex] : null;

    public SceneObject? Stuff => animationStuffObject;
    private Clock Clock => animator.Clock;

    /// <summary>Keeps the set for a moment, while his walk starts or stops.</summary>
    public void SetCoolTimer(float seconds) => coolTimer = seconds;

    /// <summary>Greets somebody while he stands, in place of his own habits, until <see cref="EndGreeting"/>.</summary>
    public void Greet()
    {
        if (animSet.Length < 2) return;
        var slots = isFirstSet ? FirstSlots : SecondSlots;
        string greeting = random.Pick(Greetings);
        animator.SetClip(slots.Idle, greeting);
        animator.SetClip(slots.IdleTop, greeting);
        ShowSlots();
        nextAnimChangeTime = double.PositiveInfinity;
    }

    public void EndGreeting() => nextAnimChangeTime = Clock.Now;

    public void DoUpdate()
    {
        if (animSet.Length < 2) return;
        EaseArms(Clock.Delta / ArmSeconds);
        if ((coolTimer -= Clock.Delta) > 0) return;
        if (Clock.Now >= nextAnimChangeTime)
        {
            soundManager.Stop(currentSoundId);
            silentUntil = 0;
            presenterInstance.ModelHelperInstance.Pose.Talk(0);
            OverrideAnimations((currentSetIndex + random.Range(1, animSet.Length)) % animSet.Length);
        }
        PlayAudioTrack();
    }

    public void Deinit()
    {
        poolManager.ReturnToPool(animationStuffObject);
        // Whoever is startled breaks off in the middle of his sentence.
        soundManager.Stop(currentSoundId);
        presenterInstance.ModelHelperInstance.Pose.Talk(0);
        animator.Machine = originalController;
    }

    private void OverrideAnimations(int index)
    {
        var (set, slots) = (animSet[currentSetIndex = index], isFirstSet ? FirstSlots : SecondSlots);
        animator.SetClip(slots.Idle, set.IdleClip);
        animator.SetClip(slots.Walk, set.WalkClip);
        animator.SetClip(slots.IdleTop, set.IdleClipTop != "" ? set.IdleClipTop : set.IdleClip);
        animator.SetClip(slots.WalkTop, set.WalkClipTop != "" ? set.WalkClipTop : set.IdleClip);
        ShowSlots();
        nextAnimChangeTime = Clock.Now + (set.Timer > 0 ? set.Timer : random.Range(MinAnimChangeTime, MaxAnimChangeTime));
        PedestrianDresserUtils.OverrideAnimationObjects(set, presenterInstance, poolManager, ref animationStuffObject);
    }

    /// <summary>Glides over to the slots that were just filled; the others take the next clips.</summary>
    private void ShowSlots()
    {
        animator.Set(IsFirstSetBool, isFirstSet);
        isFirstSet = !isFirstSet;
    }

    private void EaseArms(float share)
    {
        bool isBusy = CurrentSet is { WalkClipTop: not "" };
        topShare = Numbers.Toward(topShare, isBusy ? 1 : 0, share);
        leftShare = Numbers.Toward(leftShare, isBusy && CurrentSet!.UsesBothHands ? 1 : 0, share);
        animator.SetLayerWeight(TopLayer, Numbers.SmoothStep(0, 1, topShare));
        animator.SetLayerWeight(LeftArmLayer, Numbers.SmoothStep(0, 1, leftShare));
    }

    private void PlayAudioTrack()
    {
        string talk = CurrentSet!.TalkAudioClipName;
        if (talk.Contains("None") || Clock.UnscaledNow < silentUntil || voices.IsHeard(voice)) return;
        if (Vector3.DistanceSquared(playerManager.GetPlayerPosition(), presenterInstance.GetSourcePosition()) >= SqrMinDistanceToPlayerToTalk) return;
        float silence = random.Range(ShortestSilence, LongestSilence);
        currentSoundId = voices.Play(voice, talk, presenterInstance.GetBoneTransform(HumanBone.Head), silence);
        if (currentSoundId < 0) return;
        float length = soundManager.GetTimeToEnd(currentSoundId);
        silentUntil = Clock.UnscaledNow + length;
        presenterInstance.ModelHelperInstance.Pose.Talk(length - silence);
    }

    private readonly record struct Slots(string Idle, string Walk, string IdleTop, string WalkTop);
}
