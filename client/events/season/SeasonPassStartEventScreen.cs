/*
 * Fills one popup layout with the caption, description and character of the season given to Setup,
 * which has to run before the screen opens, because OnOpening reports the season stored there.
 */
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Announces a new season with a character and a description.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassStartEventScreen : PopupScreen, IScreenSetup<SeasonPassData>
{
    static readonly Lkey Come = "Let's go!";

    readonly CharacterFigure _characterImage = new(560);
    readonly Label _description = Lettering.Sentence("", 34).Aligned(0);

    /// <summary>
    /// Null until Setup assigns it, and OnOpening doesn't check for that.
    /// </summary>
    SeasonPassData _data = null!;

    public SeasonPassStartEventScreen() : base(title: null, 900, 620)
    {
        StartButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = Close }.Localized(Come);
        // The column is 280 + 20 + 104 = 404 high, so a taller description or button needs a new
        // offset below.
        var text = new Column { Gap = 20, Children = [_description.Sized(380, 280), StartButton.Sized(380, 104)] };
        Content.Add(_characterImage.OnFoot(220, 590), text.In(Anchor.TopLeft, new(440, 120, 0, 0)));
    }

    public BlockButton StartButton { get; }

    /// <summary>Shows the season. The screen opens when the character's picture has loaded.</summary>
    public async Task Setup(SeasonPassData season)
    {
        _data = season;
        Popup.Board.Localized(season.caption);
        _description.Localized(season.description);
        // A season without its own character shows Victoria. Awaiting the picture keeps Setup's
        // task unfinished until Show is done.
        await _characterImage.Show(season.character ?? GlobalConfigs.Instance.characters.victoria);
    }

    protected override void OnOpening() => AnalyticsEvent.SeasonPassWelcome(_data).ClientTrack();
}
