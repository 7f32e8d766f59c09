using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Town;

/// <summary>Shows the town's population and prosperity, and explains what they are for.</summary>
public sealed class PopulationTipScreen : UIScreen, IScreenSetup
{
    /// <summary>The explanation of prosperity.</summary>
    public static readonly Lkey ProsperityText = "Cafés and schools bring hearts. Large houses need them.";

    static readonly Lkey TownName = "Corvane";
    static readonly Lkey PopulationText = "Every house brings people. With them come new land and more buildings on your farm.";

    readonly Label _populationValue = Lettering.Plain("", 72), _prosperityValue = Lettering.Plain("", 72);

    public PopulationTipScreen()
    {
        var popup = new Popup("", 980, 600) { Closing = Close };
        popup.Board.Localized(TownName);
        popup.Content.Add(
            CreateCard("population", _populationValue, PopulationText).At(40, 76, 426, 440),
            CreateCard("prosperity", _prosperityValue, ProsperityText).At(486, 76, 426, 440));
        Children = [popup];
    }

    public Task Setup()
    {
        _populationValue.Text = $"{PlayerCity.InstanceReadonly.population:N0}";
        _prosperityValue.Text = $"{PlayerCity.InstanceReadonly.prosperity:N0}";
        return Task.CompletedTask;
    }

    static Panel CreateCard(string icon, Label value, LString text) => new()
    {
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 7), TakesPointers = false }],
        Children = [Icons.Image(icon, 170).Around(130, 110), value.At(222, 62), Lettering.Sentence("", 29).Localized(text).At(32, 214, 362, 200)],
    };
}
