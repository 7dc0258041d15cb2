/*
 * Guards the way from the start-up scene to the next one. Init either goes straight on or opens
 * the gate, and the gate's buttons then accept or quit. ConsentManager calls LoadMainScene
 * directly where the gate is to be passed by.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Global.Consent;

/// <summary>Shows the privacy policy in the start-up scene until it is accepted once.</summary>
public sealed class PrivacyPolicyManager : Component
{
    public required SceneObject Gate { get; init; }
    public required string NextSceneToLoadName { get; init; }

    public void Init()
    {
        if (World.Preferences.GetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey)) LoadMainScene();
        else Gate.IsActive = Gate.Get<FocusScope>().IsOpen = true;
    }

    public void AcceptButtonClicked()
    {
        // Saved before the scene changes, so the next start and the in-game view both find it
        // accepted.
        World.Preferences.SetBool(PrivacyPolicyKeysContainer.PrivacyPolicyAcceptedKey, true);
        Gate.IsActive = Gate.Get<FocusScope>().IsOpen = false;
        LoadMainScene();
    }

    public void CloseButtonClicked() => World.Quit();

    public void LoadMainScene() => World.Scenes.Load(NextSceneToLoadName, LoadMode.Alone);
}
