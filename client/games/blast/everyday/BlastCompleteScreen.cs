using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Asks whether to leave a round. Answers true when the player does.</summary>
public class BlastCompleteScreen : UIScreen<bool>, IScreenSetup<BlastLevel>, IBlastLevelProvider
{
    protected const float Width = 640;

    const float Height = 640;

    static readonly Lkey Header = "Leave the round?", Desc = "The gloves for it are used up. This is still to be sorted:";
    static readonly Lkey Leave = "Leave", Stay = "I'll stay";

    readonly Popup _popup;
    readonly Panel _goals = new() { With = [new Row { Gap = 14, Align = new(.5f) }] };

    public BlastCompleteScreen() : this(0)
    {
    }

    /// <param name="more">Room above the buttons for what else there is to say.</param>
    protected BlastCompleteScreen(float more)
    {
        _popup = new("", Width, Height + more);
        _popup.Board.Localized(Header);
        _popup.Closing = Close;
        LeaveButton.Clicked = () => CloseWithResult(true);
        StayButton.Clicked = Close;
        const float inner = Width - 28;
        _popup.Content.Add(
            Lettering.Sentence("", 30).Localized(Desc).Centred().At(40, 60, inner - 80, 100), _goals.At(20, 200, inner - 40, 180),
            LeaveButton.At(36, 468 + more, 226, 112), StayButton.At(284, 468 + more, inner - 320, 112));
        Children = [_popup];
    }

    protected Panel Content => _popup.Content;

    public BlastLevel? Level { get; private set; }

    public BlockButton LeaveButton { get; } = new BlockButton(Tone.Milk, radius: 28) { FontSize = 38 }.Localized(Leave);

    public BlockButton StayButton { get; } = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 42 }.Localized(Stay);

    public Task Setup(BlastLevel level)
    {
        Level = level;
        foreach (var old in _goals.Children.ToArray())
            old.Destroy();
        _goals.Add([.. BlastProgressView.CreateAll(level, BlastProgressView.Type.Progress, 136)]);
        return Task.CompletedTask;
    }
}
