using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>Effects that stay on something while its state lasts; the parameters have a name for as long as they show.</summary>
internal static class LastingEffects
{
    extension(IVFXManager vfxManager)
    {
        /// <summary>Starts an effect; one that plays there already continues, and one on an earlier body comes over.</summary>
        public void Begin(ParentedVFXParameters effect, string type, Transform? parent)
        {
            if (effect.Type != VisualEffectType.None && effect.Parent == parent) return;
            vfxManager.End(effect);
            effect.Set(type, parent);
            vfxManager.PlayEffect(effect);
        }

        public void End(ParentedVFXParameters effect)
        {
            if (effect.Type == VisualEffectType.None) return;
            vfxManager.StopEffect(effect);
            effect.Set(VisualEffectType.None);
        }
    }
}
