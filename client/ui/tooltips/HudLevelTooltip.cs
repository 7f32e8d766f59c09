namespace Corvane.Gui;

/// <summary>Shows the player's experience and the amount that is missing for the next level. Its position doesn't depend on the target.</summary>
public sealed class HudLevelTooltip : ConstructibleTooltip
{
    static readonly Lkey MaxLevel = "You have reached the highest level";
    static readonly Lkey NextLevel = "To the next level:";

    readonly LText _current = new(Lettering.Plain("", 38)), _title = new(Lettering.Plain("", 28, Palette.Mocha)), _remain = new(Lettering.Plain("", 30));
    readonly Panel _experience;

    public HudLevelTooltip() : this(new Panel { With = [new Column { Gap = 6, Align = new(.5f) }] }) { }

    HudLevelTooltip(Panel content) : base(content)
    {
        _experience = new() { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [Icons.Inline("exp", 76), _current] };
        content.Object.AddChild(_experience);
        content.Object.AddChild(new Panel { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [_title, _remain] });
    }

    protected override void OnEnable() => OwnWhileEnabled(Inventory.ExperienceObserver.Follow(UpdateExperience));

    protected override void UpdateTooltipPosition() { }

    void UpdateExperience()
    {
        var wallet = Inventory.InstanceReadonly;
        _experience.Object.Active = _remain.Object.Active = !wallet.MaxLevelReached;
        _title.text = wallet.MaxLevelReached ? MaxLevel : NextLevel;
        _current.text = wallet.experience;
        _remain.text = Math.Max(wallet.MaxExperienceAtCurrentLevel - wallet.experience, 0);
    }
}
