/*
 * Builds a column of texts, level flags and two buttons, and fills it with one skill at a time.
 * AddTo makes the parts once and wires the buttons to the callbacks of the caller; Init can then
 * run for each skill that is selected. The nested LevelMarks paints the flags and blinks by itself
 * while there is a level left to get.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Skills;

/// <summary>Shows the selected skill: its effect, its level and the price of the next one.</summary>
public sealed class SkillInfoPanel : Component
{
    private Label formText = null!, captionText = null!, descrText = null!, effectText = null!;
    private LevelMarks marks = null!;
    private PushButton buyButton = null!, goToShopButton = null!;

    /// <summary>
    /// Null until the first Init.
    /// </summary>
    public SkillInfo? CurInfo { get; private set; }

    /// <summary>The button for what the player can do about the skill; none at its highest level.</summary>
    public PushButton? FirstButton => goToShopButton.IsRunning ? goToShopButton : buyButton.IsRunning ? buyButton : null;

    public static SkillInfoPanel AddTo(SceneObject banner, Action<SkillInfoPanel> buy, Action goToShop)
    {
        var area = banner.AddColumn("SkillInfo", spacing: 12).Fit(width: false);
        var panel = area.Object.Add(new SkillInfoPanel());
        panel.formText = area.Object.AddLabel("Form", "", Letters.Lead, Palette.TealDeep, wraps: true);
        panel.captionText = area.Object.AddLabel("Caption", "", Letters.Figure, Palette.Ink, wraps: true);
        panel.descrText = area.Object.AddLabel("Description", "", Letters.Body, Palette.ClothQuiet, wraps: true);
        panel.effectText = area.Object.AddLabel("Effect", "", Letters.Body, Palette.Ink, wraps: true);
        panel.marks = area.Object.AddGap(50).Object.Add(new LevelMarks());
        // Hands over the panel and not a skill, because the button outlives each selection. The
        // callback finds the current skill in CurInfo.
        panel.buyButton = area.Object.AddButton("Buy", "UPGRADE", () => buy(panel), Weight.Main, isOnCloth: true);
        panel.goToShopButton = area.Object.AddButton("GoToShop", "Get the form", goToShop, icon: "shop", isOnCloth: true);
        return panel;
    }

    /// <summary>
    /// Copies the values once. After a purchase or another change to the skill it must be called
    /// again, or the panel shows the old state.
    /// </summary>
    public void Init(SkillInfo skill)
    {
        CurInfo = skill;
        (formText.Text, formText.Object.IsActive) = (skill.Form, skill.Form != "");
        captionText.Text = skill.Caption;
        (descrText.Text, effectText.Text) = (skill.Descr, skill.Effect);
        marks.SetValue(skill.CurrentUpgrade, skill.UpgradeInfos.Count);
        // A skill of a form that the player lacks shows only the way to the shop. An owned one
        // shows the buy button while it has a next level, and neither button at the highest.
        buyButton.Object.IsActive = skill.Next != null && skill.ItemIsBought;
        // With too few points the button stays visible with its price, but can't be used.
        buyButton.IsInteractable = skill.EnoughSp;
        var look = buyButton.Object.Get<ButtonLook>();
        (look.Price, look.PriceIcon) = (skill.Next?.Price.ToString() ?? "", "skill");
        goToShopButton.Object.IsActive = !skill.ItemIsBought;
    }

    /// <summary>A flag for each level: owned ones are up, the next one blinks.</summary>
    private sealed class LevelMarks : Visual
    {
        private const float BlinkTime = 1;

        private int current, count;
        private float blink;

        /// <summary>
        /// Takes the number of owned levels, which is also the index of the next one. With 2 of 5,
        /// flags 0 and 1 are up, 2 blinks, and 3 and 4 are bare poles.
        /// </summary>
        public void SetValue(int current, int count)
        {
            (this.current, this.count) = (current, count);
            Repaint();
        }

        public override void Paint(IPaper paper, Vector2 size)
        {
            for (int i = 0; i < count; i++)
            {
                // The poles stand at 3, 79, 155 and so on. A flag is 58 wide, which leaves 18 to
                // the next pole.
                float x = 3 + i * 76;
                paper.Line(new(x, 2), new(x, 46), Palette.Ink, 5);
                if (i < current) paper.Flag(new(x, 2), new(58, 28), Palette.Ink, 0.3f);
                else if (i == current) paper.Flag(new(x, 2), new(58, 28), Palette.Teal.Faded(blink), 0.3f);
            }
        }

        protected override void OnFrame()
        {
            // At the highest level no flag blinks, so nothing needs painting anew. This also
            // covers a skill without levels, 0 of 0.
            if (current >= count) return;
            // In tenths, or the whole sheet would be painted anew in every frame.
            float share = MathF.Round(Engine.Maths.Numbers.PingPong((float)Clock.UnscaledNow, BlinkTime) * 10) / 10;
            // 0.42 and 0.44 both round to 0.4, so the frames between two tenths bring no new
            // value.
            Set(ref blink, share);
        }
    }
}
