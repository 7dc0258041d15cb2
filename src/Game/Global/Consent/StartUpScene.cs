/*
 * Builds the first scene by hand: a canvas with the privacy gate, the consent form and the
 * components that drive them. ConsentManager asks the plug-in whether a form is needed. If so, the
 * form is shown and its answer leads to the next scene without the gate; if not, the gate decides.
 * Texts are translated last, once all the labels exist.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound.Controls;

namespace Halyard.Game.Global.Consent;

/// <summary>The scene that asks for consent. It has no context, so no service runs before the player has answered.</summary>
public static class StartUpScene
{
    public const string Name = "StartUp";

    /// <summary>
    /// Nothing is built here: the blueprint keeps the name of the next scene until it is built
    /// itself, and the gate loads that scene in the end.
    /// </summary>
    public static SceneBlueprint Before(string nextScene) => new(Name, scene => Build(scene, nextScene));

    private static void Build(Scene scene, string nextScene)
    {
        var canvas = scene.AddObject("StartUpCanvas");
        canvas.Add(new Rectangle());
        canvas.Add(new Canvas());
        canvas.AddBackdrop("Ground", BackdropKind.Veil, thickness: 1).Fill();
        // Dialog and component need each other, so these start as null and the buttons' lambdas
        // read the variables only when pressed. Passing gate.AcceptButtonClicked directly would
        // fail here, as the gate is still null.
        PrivacyPolicyManager gate = null!;
        LocalConsentPlugin plugin = null!;
        var question = PolicyBanner.AddTo(canvas, () => gate.AcceptButtonClicked(), () => gate.CloseButtonClicked());
        gate = canvas.Add(new PrivacyPolicyManager { Gate = question, NextSceneToLoadName = nextScene });
        plugin = canvas.Add(new LocalConsentPlugin { Form = AddForm(canvas, agrees => plugin.Answer(agrees)) });
        // Added after the gate and the plug-in, since it requires both and sends its first request
        // when it starts.
        canvas.Add(new ConsentManager { Plugin = plugin, PrivacyPolicyManager = gate });
        AddTitle(canvas);
        // Must stay last: it walks through what is on the canvas now, and a label added later
        // would keep its untranslated text.
        DoWithoutServices(canvas);
    }

    private static void AddTitle(SceneObject canvas)
    {
        const string name = "HALYARD";
        canvas.AddArea("Bunting").Place(Spot.Lower, 0, 300, 900, 140).Object.Add(new Bunting(name) { From = new(0, 0), To = new(900, 0), FlagSize = 88 });
        canvas.AddArea("Name").Place(Spot.Lower, 0, 130, 900, 140)
            .Object.Add(new Label { Text = name, Style = Letters.Poster, Colour = Palette.Cloth, Align = TextAlign.Centre });
    }

    /// <summary>Adds the consent form. The careful answer has the focus.</summary>
    private static SceneObject AddForm(SceneObject canvas, Action<bool> answer)
    {
        var (cover, banner) = canvas.AddBannerDialog("ConsentForm", 900);
        banner.AddLabel("Question", "May we take notes?", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        banner.AddLabel("Policy", "About privacy", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddAnswers();
        answers.AddButton("Agree", "YES", () => answer(true), isOnCloth: true);
        // Only the press of a button passes on an answer, and the focus begins on "NO", so a hasty
        // confirmation does not agree.
        cover.Add(new FocusScope { First = answers.AddButton("Refuse", "NO", () => answer(false), isOnCloth: true) });
        return cover;
    }

    /// <summary>Does the work of missing services: the saved language can't be read yet, so the system's is used; and buttons stay silent.</summary>
    private static void DoWithoutServices(SceneObject canvas)
    {
        var texts = LocalizationManager.ReadSystemTexts(canvas.World);
        // The text in the code is itself the key, and stays as it is if there is no translation.
        // Inactive objects are included, or the hidden policy text would be missed.
        foreach (var label in canvas.AllBelow<Label>(withInactive: true)) label.Text = texts.GetValueOrDefault(label.Text, label.Text);
        foreach (var button in canvas.AllBelow<PushButton>(withInactive: true))
        {
            button.Caption = texts.GetValueOrDefault(button.Caption, button.Caption);
            // Expects a click sound on every button of this canvas.
            button.Object.Remove(button.Object.Get<ButtonClickSound>());
        }
        // The labels already have their final texts, so the components that would localize them
        // are taken off.
        foreach (var text in canvas.AllBelow<LocalizedText>(withInactive: true)) text.Object.Remove(text);
    }
}
