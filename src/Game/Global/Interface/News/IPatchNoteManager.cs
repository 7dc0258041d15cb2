using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

public interface IPatchNoteManager : IBean
{
    void GetPatchNoteInfos(List<PatchNoteInfo> into);

    /// <summary>Opens the notes by themselves, once for each version. True if they opened.</summary>
    bool CheckConditionsAndShow(bool forceCheck);
}

public interface IPatchNoteView : IView
{
    void Refresh(IReadOnlyList<PatchNoteInfo> infos);

    void SelectPatchNote(int id);
}

public interface IPatchNoteUIController : IUIController
{
    void ShowButtonClicked(string itemName);
}
