/*
 * Builds two cards side by side in the constructor, with their number labels still blank. Setup
 * then writes the town's current values into these labels, which the screen keeps as fields for
 * that purpose.
 */
namespace Corvane.Gui.Town;

/// <summary>Shows the town's population and prosperity, and explains what they are for.</summary>
public sealed class PopulationTipScreen : PopupScreen, IScreenSetup
{
    public static readonly Lkey ProsperityText = "Cafés and schools bring hearts. Large houses need them.";

    static readonly Lkey TownName = "Corvane";
    static readonly Lkey PopulationText = "Every house brings people. With them come new land and more buildings on your farm.";

    readonly Label _populationValue = Lettering.Plain("", 72), _prosperityValue = Lettering.Plain("", 72);

    public PopulationTipScreen() : base(TownName, 980, 600) =>
        Content.Add(new Row
        {
            Gap = 20,
            Stretches = true,
            Children = [CreateCard("population", _populationValue, PopulationText), CreateCard("prosperity", _prosperityValue, ProsperityText)]
        }.In(Anchor.Fill, new(40, 76, 40, 44)));

    /// <summary>
    /// The numbers are read only here, so a change in the town appears only after another call.
    /// </summary>
    public Task Setup()
    {
        // N0 adds the current culture's group separators and no decimals: 12500 becomes 12,500 in
        // English.
        _populationValue.Text = $"{PlayerCity.InstanceReadonly.population:N0}";
        _prosperityValue.Text = $"{PlayerCity.InstanceReadonly.prosperity:N0}";
        return Task.CompletedTask;
    }

    /// <summary>
    /// The text starts 214 from the top to stay below the icon, which ends at 25 + 170 = 195.
    /// </summary>
    static Panel CreateCard(string icon, Label value, LString text) => new()
    {
        With = [new BlockShape(Palette.Card, 30, 7).Drawn()],
        Rect = { Grow = 1 },
        Children =
        [
            new Row { Gap = 7, Align = new(0, .5f), Children = [Icons.Image(icon, 170), value] }.In(Anchor.TopLeft, new(45, 25, 0, 0)),
            Lettering.Sentence("", 29).Localized(text).In(Anchor.Fill, new(32, 214, 32, 26))
        ],
    };
}
