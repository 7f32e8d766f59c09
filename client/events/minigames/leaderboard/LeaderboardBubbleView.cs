namespace Corvane.Gui.Events;

/// <summary>A message for players who want to quit a game. It shows who is one rank ahead, and how many points they need to overtake that opponent.</summary>
public sealed class LeaderboardBubbleView : UIComponent
{
    static readonly Lkey leaderboardBubbleTitleLocale = "Leaving already?";
    static readonly Lkey<Data> leaderboardBubbleDescrLocale = "Only [score] more, and place [place] with its reward is yours!";
    static readonly Lkey leaderboardBubbleFirstPlaceLocale = "You are in the lead. Another game, and you'll stay there!";

    readonly Label _ratingTitleText = Lettering.Plain("", 38).Localized(leaderboardBubbleTitleLocale),
        _ratingDescrText = Lettering.Sentence("", 30).Aligned(.5f).WrappedAt(600);
    readonly LeaderboardAvatarView _playerAvatar = new(), _opponentAvatar = new();
    readonly Row _players;

    public LeaderboardBubbleView()
    {
        var arrow = new Glyph("chevronRight", 56) { Color = Palette.Mocha };
        _players = new() { Gap = 36, Align = new(.5f), Children = [_playerAvatar, arrow, _opponentAvatar] };
        With = [new Row { FitsWidth = true, FitsHeight = true }];
        Children = [new Bubble(_ratingTitleText, _ratingDescrText, _players) { TailLength = 0 }];
    }

    public void Setup() => Show(leaderboardBubbleFirstPlaceLocale, hasOpponent: false);

    /// <summary>Shows the opponent who is one rank ahead, and how many points the player needs to overtake that opponent.</summary>
    public void Setup(Data data)
    {
        Show(leaderboardBubbleDescrLocale[data], hasOpponent: true);
        _playerAvatar.Setup(data.player).Forget();
        _opponentAvatar.Setup(data.opponent).Forget();
    }

    void Show(LString words, bool hasOpponent)
    {
        _ratingDescrText.Localized(words);
        _players.Object.Active = hasOpponent;
    }

    /// <param name="score">The number of points that the player needs to overtake the opponent.</param>
    /// <param name="place">The opponent's rank, counted from 1.</param>
    public readonly record struct Data(TLEPlayerRank<TLEPlayerInfo> player, TLEPlayerRank<TLEPlayerInfo> opponent, int score, int place);
}
