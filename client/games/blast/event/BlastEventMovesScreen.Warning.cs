namespace Corvane.Gui.Games;

// The bubble that tells the player what is lost with the round. It appears at the first click on the close button; the second click closes the screen.
public sealed partial class BlastEventMovesScreen
{
    static readonly Lkey StreakAtStake = "If you leave now, your run of wins ends:", ScoreAtStake = "If you leave now, these points are lost:";

    readonly Bubble _confirmTip;
    readonly Label _confirmText = Lettering.Sentence("", 30).WrappedAt(420);
    readonly Badge _streakValue = new("", Tone.Honey, 36);
    readonly Label _scoreValue = Lettering.Plain("", 46);

    /// <summary>Whether the player would lose a winning streak. Otherwise, only the points of the round are at stake.</summary>
    bool _hasStreak;

    public BlastEventMovesScreen()
    {
        var loss = new Row { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true, Children = [_streakValue, _scoreValue] };
        _confirmTip = new(_confirmText, loss) { TailFrom = new(.9f, 1), TailLength = 40 };
        Popup.Content.Add(_confirmTip.In(Anchor.TopRight, new(0, 76, 20, 0)));
    }

    /// <summary>Whether the player has been told what would be lost with the round.</summary>
    public bool IsWarned => _confirmTip.Object.Active;

    /// <summary>The name of the warning in analytics.</summary>
    string Motivation => !IsWarned ? "NoMotivation" : _hasStreak ? "StreakMotivation" : "ScoreMotivation";

    /// <summary>Fills the bubble, and hides it until it is needed.</summary>
    void PrepareWarning()
    {
        var progress = _data.progress;
        float streak = _data.eventData.GetStreakRewardCoefficient(progress.StreakCount);
        _hasStreak = streak > 1;
        _confirmTip.Object.Active = false;
        _confirmText.Localized(_hasStreak ? StreakAtStake : ScoreAtStake);
        _streakValue.Object.Active = _hasStreak;
        _streakValue.Localized(GlobalKeys.XValueMerged[streak]);
        _scoreValue.Object.Active = !_hasStreak;
        _scoreValue.Text = $"{progress.blastLevel!.levelScore}";
    }

    void OnClickClose()
    {
        if (IsWarned)
        {
            Close();
            return;
        }
        _confirmTip.Object.Active = true;
        _confirmTip.Pop();
    }
}
