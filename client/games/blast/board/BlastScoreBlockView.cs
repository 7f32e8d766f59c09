using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>Shows the points for winning a round of an event, and the multiplier for the player's winning streak.</summary>
public sealed class BlastScoreBlockView : UIComponent
{
    readonly Label _scoreCount = Lettering.Plain("", 34);
    readonly MultiplierMarkerView _multiplierView = new(24);

    public BlastScoreBlockView()
    {
        With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6), TakesPointers = false }];
        Rect.Size = new(168, 64);
        this.Add(Icons.Image("trophy", 84).Around(14, 28), _scoreCount.Around(98, 30), _multiplierView.Around(156, -14));
    }

    public readonly record struct Data(int scoreCount, MultiplierMarkerView.Data multiplierData);

    public void Setup(Data data)
    {
        _scoreCount.Text = $"{data.scoreCount:N0}";
        _multiplierView.Setup(data.multiplierData);
    }
}
