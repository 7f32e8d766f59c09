/*
 * UpdateData writes the texts and passes the filled share to Fill, which animates the bar. The
 * experience leaves out rewards that still fly, but the level and its maximum come straight from
 * the module. Rewards of experience fly to the star.
 */
namespace Corvane.Gui.Shell;

/// <summary>Shows the player's level in a star, and the experience towards the next level in a bar.</summary>
public sealed class ExpView : CounterWidget<Inventory>
{
    readonly Label _level = Lettering.Outlined("", 42);
    readonly Bar _bar = new(Tone.Honey, 42);
    readonly Image _star = Icons.Image("exp", 132);
    Tween? _fill;
    /// <summary>
    /// The target of the last animation, which the bar may not have reached yet.
    /// </summary>
    float _shown;

    public ExpView()
    {
        Rect.Size = new(352, 64);
        _star.Add(_level.On(Anchor.Center, y: -4));
        // If the tooltip were centred below this view, long texts would extend beyond the window's left edge.
        var tooltip = new HudLevelTooltip
        {
            TailFrom = new(.42f, 1),
            Rect = { Anchor = Anchor.BottomLeft with { Pivot = new(0, 1) }, Position = new(-44, -34) }
        };
        With =
        [
            new TooltipHandler { tooltip = tooltip },
            new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6) }
        ];
        Children = [_bar.Sized(262, 42).In(Anchor.Left, new(76, 0, 0, 6)), _star.On(Anchor.Left, 16, 2), tooltip];
    }

    protected override Image Picture => _star;

    public override bool IsTarget(ItemStack stack) => stack.stackType == StackType.Experience;

    protected override void UpdateData()
    {
        int experience = FakeInventory.Experience, most = Module.MaxExperienceAtCurrentLevel;
        _level.Text = $"{Module.level}";
        _bar.Localized(Module.MaxLevelReached ? LevelUpScreen.MaxLevel : (LString)$"{Math.Min(experience, most):N0} / {most:N0}");
        // The cast prevents an integer division: 30 of 120 gives .25 instead of 0.
        Fill(Module.MaxLevelReached ? 1 : experience / (float)most);
    }

    void Fill(float value)
    {
        if (value == _shown)
            return;
        _shown = value;
        // Two running animations would both write the bar's value. The new one starts wherever the
        // old one stopped.
        _fill?.Kill();
        _fill = this.Animate(_bar.Value, value, .4f, step => _bar.Value = step, Ease.OutCubic).InRealTime();
    }
}
