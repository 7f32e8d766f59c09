namespace Corvane.Gui.Town;

/// <summary>The tooltip of the population counter. Shows the town's population and prosperity; a click opens the screen that explains them.</summary>
public sealed class HudPopulationTooltip : ConstructibleTooltip, IPointerClick
{
    readonly Label _population = Lettering.Plain("", 28), _prosperity = Lettering.Plain("", 28);

    public HudPopulationTooltip() : base(new Panel { With = [new Column { Gap = 12, Align = new(0, .5f) }] }) =>
        Parts.Add(CreateRow("population", _population), CreateRow("prosperity", _prosperity));

    public void OnPointerClick(PointerEvent e)
    {
        Close();
        ScreenController.Screen<PopulationTipScreen>().Show().Forget();
    }

    protected override void OnEnable() => OwnWhileEnabled(PlayerCity.Follow(UpdateData));

    /// <summary>Does nothing, because the counter has given the tooltip a fixed position.</summary>
    protected override void UpdateTooltipPosition() { }

    static Row CreateRow(string icon, Label text) => new() { Gap = 12, Align = new(0, .5f), Children = [Icons.Inline(icon, 64), text] };

    void UpdateData()
    {
        var town = PlayerCity.InstanceReadonly;
        _population.Localized(GlobalKeys.RequirementTypes[Requirement.Type.Population]![town.population]);
        _prosperity.Localized(GlobalKeys.RequirementTypes[Requirement.Type.Prosperity]![town.prosperity]);
    }
}
