using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.News;

public interface IPatchNoteManager : IBean
{
    void GetPatchNoteInfos(List<PatchNoteInfo> into);

    /// <summary>Opens the patch notes once for each version. True if they opened.</summary>
    bool CheckConditionsAndShow(bool forceCheck);
}
