/*
 * Builds the privacy dialog that the start-up scene and the in-game view share. The callers pass
 * what accepting and closing do, and get the cover back to attach their component to it or to
 * switch it on and off.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Consent;

/// <summary>Builds the dialog that asks for the privacy policy, with the policy itself one press away.</summary>
internal static class PolicyBanner
{
    public const string Message = "Before playing our game first confirm you have read and accepted our privacy policy";

    public static SceneObject AddTo(SceneObject canvas, Action accept, Action close)
    {
        var (cover, banner) = canvas.AddBannerDialog("PrivacyPolicy", 1080);
        banner.AddLabel("Title", "Privacy policy", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        banner.AddLabel("Message", Message, Letters.Lead, Palette.Ink, wraps: true, align: TextAlign.Centre);
        var policy = banner.AddLabel("Policy", "About privacy", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre).Object;
        // Hidden until "Read it" is pressed, which only reveals the text and leaves the dialog
        // open.
        policy.IsActive = false;
        var answers = banner.AddAnswers();
        answers.AddButton("Close", "Quit", close, isOnCloth: true);
        answers.AddButton("Show", "Read it", () => policy.IsActive = true, isOnCloth: true);
        // The focus scope must sit on the cover itself, because PrivacyPolicyManager looks it up
        // on the object returned here.
        cover.Add(new FocusScope { First = answers.AddButton("Accept", "Accept", accept, Weight.Main, isOnCloth: true) });
        return cover;
    }
}
