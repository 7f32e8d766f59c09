namespace Corvane.Gui.Town;

/// <summary>The tooltip of the population counter. Shows the town's population and prosperity; a click opens the screen that explains them.</summary>
public sealed class HudPopulationTooltip : ConstructibleTooltip, IPointerClick
{
    readonly Label _population = Lettering.Plain("", 28), _prosperity = Lettering.Plain("", 28);

    public HudPopulationTooltip() : this(new Panel { With = [new Column { Gap = 12, Align = new(0, .5f) }] }) { }

    HudPopulationTooltip(Panel content) : base(content)
    {
        foreach (var (icon, text) in new[] { ("population", _population), ("prosperity", _prosperity) })
            content.Add(new Panel { With = [new Row { Gap = 12, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 64), text] });
    }

    public void OnPointerClick(PointerEvent e)
    {
        Close();
        ScreenController.Screen<PopulationTipScreen>().Show().Forget();
    }

    protected override void OnEnable() => OwnWhileEnabled(PlayerCity.Follow(UpdateData));

    protected override void UpdateTooltipPosition() { }

    void UpdateData()
    {
        _population.Localized(GlobalKeys.RequirementTypes[Requirement.Type.Population]![PlayerCity.InstanceReadonly.population]);
        _prosperity.Localized(GlobalKeys.RequirementTypes[Requirement.Type.Prosperity]![PlayerCity.InstanceReadonly.prosperity]);
    }
}
