/*
 * Shows the shared privacy dialog as a pop-up and remembers what to do after acceptance. It reads
 * and writes the same flag as the gate of the start-up scene, so accepting in either place settles
 * both.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Consent;

/// <summary>Asks for the privacy policy to be accepted inside the game, of players who did not pass the gate at the start.</summary>
public sealed class PrivacyPolicyView : BaseView, IPrivacyPolicyView, IBackButtonListener
{
    [Inject] private ICanvasManager canvasManager = null!;
    private Action? onAcceptAction;

    public static void AddTo(SceneObject canvas)
    {
        // The view comes first because the buttons need its handler; it is then added to the cover
        // that it controls.
        var view = new PrivacyPolicyView();
        PolicyBanner.AddTo(canvas, view.AcceptButtonClicked, canvas.World.Quit).Add(view);
    }

    public override ViewType GetViewType() => ViewType.PopUp;

    public void Open(Action? accept)
    {
        if (World.Preferences.GetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey))
        {
            accept?.Invoke();
            return;
        }
        onAcceptAction = accept;
        Open();
    }

    /// <summary>
    /// Going back is no acceptance: the flag stays as it is and the callback is not run.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext) => Close();

    private void AcceptButtonClicked()
    {
        // The flag is saved and the pop-up closed before the callback, which may open another
        // view. Without a callback the scene's own view is opened.
        World.Preferences.SetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, true);
        Close();
        (onAcceptAction ?? canvasManager.OpenSceneView)();
    }
}
