using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A new season: who leads through it invites the player.</summary>
public sealed class SeasonPassStartEventScreen : UIScreen, IScreenSetup<SeasonPassData>
{
    static readonly Lkey Come = "Let's go!";

    readonly Popup _popup = new("", 900, 620);
    readonly Image _characterImage = Icons.Image("victoria", 420);
    readonly Label _description = Lettering.Sentence("", 34);

    public SeasonPassStartEventScreen()
    {
        _popup.Closing = Close;
        _description.Align = new(0, .5f);
        StartButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = Close }.Localized(Come);
        _popup.Content.Add(_characterImage.Around(220, 300), _description.At(440, 120, 380, 280), StartButton.At(440, 420, 380, 104));
        Children = [_popup];
    }

    public BlockButton StartButton { get; }

    public Task Setup(SeasonPassData season)
    {
        _popup.Board.Localized(season.caption);
        _description.Localized(season.description);
        if (season.character is { } character)
            _characterImage.Sprite = character.icon.GetSprite();
        return Task.CompletedTask;
    }
}
