using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Announces a new season with a character and a description.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassStartEventScreen : UIScreen, IScreenSetup<SeasonPassData>
{
    static readonly Lkey Come = "Let's go!";

    readonly Popup _popup = new("", 900, 620);
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("victoria"), 560);
    readonly Label _description = Lettering.Sentence("", 34).Aligned(0);
    SeasonPassData _data = null!;

    public SeasonPassStartEventScreen()
    {
        _popup.Closing = Close;
        StartButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = Close }.Localized(Come);
        _popup.Content.Add(
            _characterImage.OnFoot(220, 590),
            new Column { Gap = 20, Children = [_description.Sized(380, 280), StartButton.Sized(380, 104)] }.In(Anchor.TopLeft, new(440, 120, 0, 0)));
        Children = [_popup];
    }

    public BlockButton StartButton { get; }

    public async Task Setup(SeasonPassData season)
    {
        _data = season;
        _popup.Board.Localized(season.caption);
        _description.Localized(season.description);
        if (season.character is { full: var figure } && !figure.IsNull())
            _characterImage.Person = await App.Assets.LoadAsync<Sprite>(figure.guid);
    }

    protected override void OnOpening() => AnalyticsEvent.SeasonPassWelcome(_data).ClientTrack();
}
