/*
 * Lights and puts out the effects of whatever carries the flying hero, and supplies the IK targets
 * for his hands. LightJetpack and LightSuit both begin with PutOut, so one set of jets and one
 * engine sound are held at a time. Between lighting and PutOut, SetThrottle adjusts the sound and
 * LightHands switches the palm jets. PutOut also clears FollowTargets, so a caller has to read
 * them again after each lighting.
 */
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Moves.Flying;

/// <summary>The active jetpack or suit: its jets, its sound and the IK targets of the hands.</summary>
internal sealed class FlightGear(IVFXManager vfxManager, ISoundManager soundManager)
{
    private const string SteamLook = "steam-jet";

    /// <summary>
    /// Jets in handJets are the same objects as in suitJets, so stopping suitJets covers both
    /// lists.
    /// </summary>
    private readonly List<ParentedVFXParameters> suitJets = [], handJets = [];
    private VFXHelper? jetPackVfxHelper;
    private SceneObject? suitIKPoint;
    /// <summary>
    /// Handle of the running engine sound, or -1 for none.
    /// </summary>
    private int engineHash = -1;
    private bool areHandsLit;

    public HumanoidIKFollowTargets? FollowTargets { get; private set; }

    /// <summary>False where the thing on his back has no handles and nozzles.</summary>
    public bool LightJetpack(IPlayerPresenter body, JetpackSupportInfo info)
    {
        PutOut();
        // A refusal comes after PutOut, so it leaves no jets lit and FollowTargets null.
        if (body.GetPlaceholder(ClothesSlot.BackPack)?.FindBelow<ModelRenderer>() is not { Model: { } model, Object: var pack }
            || model.FindNode("NozzleL") < 0) return false;
        // The IKHolder marks a pack as fitted; without this check, each new lighting would add
        // another pair of jets.
        if (pack.Find<IKHolder>() == null) Fit(pack);
        (FollowTargets, jetPackVfxHelper) = (pack.Get<IKHolder>().FollowTargets, pack.Get<VFXHelper>());
        jetPackVfxHelper.PlayEffects();
        Sound(info.EngineSound, body);
        return true;
    }

    public void LightSuit(IPlayerPresenter body, SteelSuitClothInfo suit)
    {
        PutOut();
        var animator = body.GetAnimator();
        var points = suitIKPoint = animator.GetBone(HumanBone.Hips).AddChild("Suit holds");
        FollowTargets = new() { LeftHand = HoldOf(HumanBone.LeftHand), RightHand = HoldOf(HumanBone.RightHand) };
        foreach (var bone in suit.VFXTransforms)
        {
            suitJets.Add(new(suit.EngineVFX, animator.GetBone(bone).Transform));
            vfxManager.PlayEffect(suitJets[^1]);
            if (bone is HumanBone.LeftHand or HumanBone.RightHand) handJets.Add(suitJets[^1]);
        }
        // The loop has just started the palm jets, so the flag must agree, or LightHands would
        // skip the first switch-off.
        areHandsLit = true;
        Sound(suit.EngineSound, body);

        Transform? HoldOf(HumanBone hand)
        {
            // FindIndex gives -1 for a hand without a hold in the suit's data, and that hand's
            // target stays null.
            int index = Array.FindIndex(suit.IKPoints, hold => hold.Hand == hand);
            if (index < 0) return null;
            var point = points.AddChild($"{hand}").Transform;
            point.LocalPosition = new(suit.IKPoints[index].Right, suit.IKPoints[index].Up, suit.IKPoints[index].Ahead);
            return point;
        }
    }

    /// <summary>The jets in the suit's palms rest while the hands hold a weapon.</summary>
    public void LightHands(bool areLit)
    {
        // Callers may repeat the same state every frame; only a change starts or stops effects.
        if (areLit == areHandsLit) return;
        areHandsLit = areLit;
        foreach (var jet in handJets)
        {
            if (areLit) vfxManager.PlayEffect(jet);
            else vfxManager.StopEffect(jet);
        }
    }

    /// <summary>
    /// A share of 0 gives 0.6 and 0.9, 0.5 gives 0.8 and 1.075, and 1 gives 1 and 1.25.
    /// </summary>
    public void SetThrottle(float share) => soundManager.SetParams(engineHash, 0.6f + 0.4f * share, 0.9f + 0.35f * share);

    public void PutOut()
    {
        foreach (var jet in suitJets) vfxManager.StopEffect(jet);
        suitJets.Clear();
        handJets.Clear();
        // The helper sits on the pack object, which can be destroyed before this runs, for
        // instance by a change of clothes.
        if (jetPackVfxHelper is { IsAlive: true }) jetPackVfxHelper.StopEffects();
        suitIKPoint?.Destroy();
        soundManager.Stop(engineHash);
        (jetPackVfxHelper, suitIKPoint, FollowTargets, engineHash) = (null, null, null, -1);
    }

    private static void Fit(SceneObject pack)
    {
        var parts = pack.Add(new ModelParts());
        pack.Add(new IKHolder { FollowTargets = new() { LeftHand = parts.Get("HandL").Transform, RightHand = parts.Get("HandR").Transform } });
        pack.Add(new VFXHelper { ParticleSystems = [AddJet("NozzleL"), AddJet("NozzleR")] });

        ParticleSystem AddJet(string nozzle)
        {
            var jet = parts.Get(nozzle).AddChild("Jet");
            jet.Transform.LocalEuler = new(100, 0, 0);
            return jet.Add(new ParticleSystem { Plan = pack.World.Effects.Get(SteamLook) });
        }
    }

    private void Sound(Key<SoundInfo> sound, IPlayerPresenter body) => engineHash = sound.IsNone ? -1 : soundManager.Play(sound.Name, body.GetTransform(), 0);
}
