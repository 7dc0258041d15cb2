using Halyard.Engine.Objects;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.Crowd;

public static class PedestrianDresserUtils
{
    /// <summary>Hangs the prop of a set on its bone, in place of the last one. A body without that bone carries nothing.</summary>
    public static void OverrideAnimationObjects(PedestrianAnimationSetInfo info, INPCPresenter presenter, IPoolManager pool, ref SceneObject? stuffObject)
    {
        pool.ReturnToPool(stuffObject);
        stuffObject = null;
        if (info.StuffModel == "" || presenter.ModelHelperInstance.Figure.Model!.FindNode(info.PlaceHolder) < 0) return;
        stuffObject = pool.GetFromPool(NPCModels.Accessory(info.StuffModel));
        stuffObject.SetParent(presenter.GetAnimator().GetBone(info.PlaceHolder), keepWorldPose: false);
        stuffObject.Transform.Reset();
    }
}
