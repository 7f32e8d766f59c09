namespace Corvane.Gui;

/// <summary>The tooltip of the level in the HUD. Shows the player's experience, and how much more the next level needs.</summary>
public sealed class HudLevelTooltip : ConstructibleTooltip
{
    static readonly Lkey MaxLevel = "You have reached the highest level";
    static readonly Lkey NextLevel = "To the next level:";

    readonly LText _current = new(Lettering.Plain("", 38)), _title = new(Lettering.Plain("", 28, Palette.Mocha)), _remain = new(Lettering.Plain("", 30));
    readonly Row _experience;

    public HudLevelTooltip() : base(new Panel { With = [new Column { Gap = 6, Align = new(.5f) }] })
    {
        _experience = new() { Gap = 10, Align = new(.5f), Children = [Icons.Inline("exp", 76), _current] };
        Parts.Add(_experience, new Row { Gap = 10, Align = new(.5f), Children = [_title, _remain] });
    }

    protected override void OnEnable() => OwnWhileEnabled(Inventory.ExperienceObserver.Follow(UpdateExperience));

    /// <summary>Does nothing, because the HUD has given the tooltip a fixed position.</summary>
    protected override void UpdateTooltipPosition() { }

    void UpdateExperience()
    {
        var wallet = Inventory.InstanceReadonly;
        bool hasNextLevel = !wallet.MaxLevelReached;
        _experience.Object.Active = _remain.Object.Active = hasNextLevel;
        _title.text = hasNextLevel ? NextLevel : MaxLevel;
        if (!hasNextLevel)
            return;
        _current.text = wallet.experience;
        // Until the player's level rises, the experience can be higher than the next level needs.
        _remain.text = Math.Max(wallet.MaxExperienceAtCurrentLevel - wallet.experience, 0);
    }
}
