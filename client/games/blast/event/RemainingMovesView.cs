namespace Corvane.Gui.Games;

/// <summary>Shows the moves that were left in a won round of an event, as cups of tea, and the points for them. Invisible if there are no points.</summary>
sealed class RemainingMovesView : UIComponent
{
    /// <summary>The maximum number of cups. The number beside them shows how many moves really were left.</summary>
    const int MostCups = 5;

    /// <summary>How long each cup takes to fade out, in seconds.</summary>
    const float CupTime = .35f;

    /// <summary>The opacity of the whole component.</summary>
    readonly CanvasGroup _movesScoreBlock = new();
    readonly Row _cups = new() { Gap = -42, Align = new(0, .5f) };
    readonly Label _movesCount = Lettering.Plain("", 40, Palette.Mocha);
    readonly Label _movesScoreText = Lettering.Plain("", 52);

    public RemainingMovesView()
    {
        With = [_movesScoreBlock, (WellShape.Butter with { Radius = 30 }).Drawn()];
        var moves = new Row { Gap = 8, Align = new(0, .5f), Children = [_cups, _movesCount] };
        Children = [moves.In(Anchor.Left, new(16, 0, 0, 0)), _movesScoreText.On(Anchor.Right, 70)];
    }

    public void Show(int moves, int points)
    {
        _movesScoreBlock.Alpha = points > 0 ? 1 : 0;
        _cups.Refill(Enumerable.Range(0, Math.Min(moves, MostCups)).Select(_ => Icons.Image(ItemStack.BlastMoves(1).GetIcon(), 92)));
        ShowNumbers(moves, points);
    }

    /// <summary>Counts the moves and their points down to 0, while the cups fade out one by one. Call <see cref="Show"/> with the same numbers first.</summary>
    /// <param name="counted">Called in each frame with the points that have been counted so far.</param>
    /// <returns>A task that completes when everything is counted. The rest of the component is still fading out then.</returns>
    public async Task CountDown(int moves, int points, Action<int> counted)
    {
        Image[] cups = [.. _cups.Object.AllBelow<Image>()];
        await this.Animate(0, 1, cups.Length * CupTime, progress =>
        {
            for (int i = 0; i < cups.Length; i++)
                cups[i].Color = Color.White.Fade(Math.Clamp(i + 1 - progress * cups.Length, 0, 1));
            int movesLeft = (int)MathF.Ceiling(moves * (1 - progress));
            int countedPoints = (int)MathF.Round(points * progress);
            ShowNumbers(movesLeft, points - countedPoints);
            counted(countedPoints);
        }, Ease.Linear).InRealTime().Ended;
        _movesScoreBlock.FadeTo(0, .4f).InRealTime();
    }

    void ShowNumbers(int moves, int points)
    {
        _movesCount.Text = $"{moves}";
        _movesScoreText.Localized(GlobalKeys.PlusValue[points]);
    }
}
