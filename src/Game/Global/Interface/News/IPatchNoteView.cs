/*
 * Shows a given list of notes and picks one by id.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

public interface IPatchNoteView : IView
{
    void Refresh(IReadOnlyList<PatchNoteInfo> infos);

    void SelectPatchNote(int id);
}
