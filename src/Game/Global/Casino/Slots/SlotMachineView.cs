/*
 * Shows the slot machine and runs its round. Spin opens the round, lets the machine take the stake
 * and fill the combination array, and sends each reel to its symbol. Stop settles the reels and
 * has the machine pay for that same array, which ends the round in GambleView. It is reached from
 * the button, from OnFrame when the last reel rests, and from FinishRound when the screen closes.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Casino.Tables;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Slots;

public sealed class SlotMachineView : GambleView
{
    /// <summary>Seconds until the last reel stops and the result is shown, and between two reels.</summary>
    public const float TimeToStopRotation = 3, ReelDelay = 0.55f;

    private const int NoSound = -1;

    private readonly Slot[] combination = new Slot[SlotMachine.ReelsCount];
    private readonly List<UiReelRotation> reels = [];

    private PushButton stopButton = null!;
    private int rollSoundId = NoSound;
    private bool isRotating;

    public IReadOnlyList<UiReelRotation> Reels => reels;

    protected override string BetSound => CasinoSounds.SlotBet;

    private SlotMachine Machine => (SlotMachine)Game;

    public static void AddTo(SceneObject screens)
    {
        var view = new SlotMachineView();
        var felt = view.Build(screens, new SlotMachine(), "Spin", view.Spin);
        view.stopButton = view.AddRoundButton("Stop", view.Stop, Weight.Main);
        var cabinet = felt.AddArea("Cabinet").Place(Spot.Upper, 0, 36, 1040, 536).Object;
        cabinet.Add(new SlotCabinet { AreLampsRunning = () => view.isRotating || view.reels.Exists(reel => reel.IsThrobbing) });
        for (int i = 0; i < SlotMachine.ReelsCount; i++)
        {
            // The last reel gets the full time and each one before it 0.55 seconds less: 3 - 2 *
            // 0.55 = 1.9, then 2.45, then 3.
            float seconds = TimeToStopRotation - (SlotMachine.ReelsCount - 1 - i) * ReelDelay;
            var reel = cabinet.AddArea("Reel").Place(Spot.Middle, (i - 1) * 296, 0, 280, 440).Object.Add(new UiReelRotation((Slot)(i + 1)) { RotationTime = seconds });
            reel.OnStop += view.PlayStopRollSound;
            view.reels.Add(reel);
        }
    }

    public void Spin()
    {
        if (!BeginRound()) return;
        // The result is drawn and the stake taken before the reels move, so stopping early can't
        // change the outcome.
        Machine.GenerateCombination(combination);
        for (int i = 0; i < reels.Count; i++) reels[i].Rotate(combination[i]);
        isRotating = true;
        stopButton.TakeFocus();
        SoundManager.PlayOneShotUI(CasinoSounds.Spin);
        rollSoundId = SoundManager.Play(CasinoSounds.Roll, 0);
    }

    public void Stop()
    {
        if (!isRotating) return;
        // Cleared before anything else, since several paths lead here and a second pass would pay
        // the prize again.
        isRotating = false;
        // Puts reels that still turn on their targets, so that Shown gives the drawn symbols
        // further down.
        foreach (var reel in reels) reel.StopRotation();
        SoundManager.Stop(rollSoundId);
        rollSoundId = NoSound;
        Machine.CheckCombination(combination);
        if (Machine.FindPattern(combination) is >= 0 and var pattern)
            foreach (var reel in reels.Where(reel => Machine.WinSlotsCombinations[pattern].Slots.Contains(reel.Shown))) reel.ShowWin();
    }

    protected override IReadOnlyList<PayLine> GetPayLines(int bet)
        => [.. Machine.WinSlotsCombinations.Select(pattern => new PayLine("", pattern.GetPrize(bet, Machine.Table.Bets)) { Symbols = pattern.Slots })];

    /// <summary>Does nothing: the reels stay as the last player left them.</summary>
    protected override void ClearTable() { }

    protected override void FinishRound() => Stop();

    protected override void OnFrame()
    {
        // The last reel has the longest time, so its rest means that the spin has run out.
        if (isRotating && !reels[^1].IsRotating) Stop();
    }

    private void PlayStopRollSound() => SoundManager.PlayOneShotUI(CasinoSounds.StopRoll);
}
