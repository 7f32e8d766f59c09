namespace Corvane.Gui.Events;

/// <summary>A message that asks a player who wants to quit a game to stay. It says how many points are missing to the next rank on the leaderboard.</summary>
public sealed class LeaderboardBubbleView : UIComponent
{
    static readonly Lkey leaderboardBubbleTitleLocale = "Leaving already?";
    static readonly Lkey<Data> leaderboardBubbleDescrLocale = "Only [score] more, and place [place] with its reward is yours!";
    static readonly Lkey leaderboardBubbleFirstPlaceLocale = "You are in the lead. Another game, and you'll stay there!";

    readonly Label _ratingTitleText = Lettering.Plain("", 38).Localized(leaderboardBubbleTitleLocale);
    readonly Label _ratingDescrText = Lettering.Sentence("", 30).Aligned(.5f).WrappedAt(600);
    readonly LeaderboardAvatarView _playerAvatar = new(), _opponentAvatar = new();

    /// <summary>The player and, after an arrow, the opponent who is one rank ahead. Hidden if the player is in the lead.</summary>
    readonly Row _players;

    public LeaderboardBubbleView()
    {
        var arrow = new Glyph("chevronRight", 56) { Color = Palette.Mocha };
        _players = new() { Gap = 36, Align = new(.5f), Children = [_playerAvatar, arrow, _opponentAvatar] };
        With = [new Row { FitsWidth = true, FitsHeight = true }];
        Children = [new Bubble(_ratingTitleText, _ratingDescrText, _players) { TailLength = 0 }];
    }

    /// <summary>Shows the message for a player who is in the lead.</summary>
    public void Setup()
    {
        _ratingDescrText.Localized(leaderboardBubbleFirstPlaceLocale);
        _players.Object.Active = false;
    }

    /// <summary>Shows the message for a player who can still overtake an opponent.</summary>
    public void Setup(Data data)
    {
        _ratingDescrText.Localized(leaderboardBubbleDescrLocale[data]);
        _players.Object.Active = true;
        _playerAvatar.Setup(data.player).Forget();
        _opponentAvatar.Setup(data.opponent).Forget();
    }

    /// <summary>The player and the opponent who is one rank ahead. The text contains the names of the last two members as placeholders.</summary>
    /// <param name="score">The number of points that the player needs to overtake the opponent.</param>
    /// <param name="place">The opponent's rank, counted from 1.</param>
    public readonly record struct Data(TLEPlayerRank<TLEPlayerInfo> player, TLEPlayerRank<TLEPlayerInfo> opponent, int score, int place);
}
