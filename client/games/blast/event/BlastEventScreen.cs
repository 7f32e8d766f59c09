using Corvane.Events;
using Corvane.Games;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>A round of The Great Sort. A won round gives points, which are multiplied if the player has won several rounds in a row.</summary>
/// <remarks>The base class plays the round. Other parts of this class contain what analytics record about it, and cheats.</remarks>
public sealed partial class BlastEventScreen : BlastScreen, IScreenSetup<(BlastEventPromoBehaviour promo, Promotions.StartMinigameResponse? start)>
{
    BlastEventPromoBehaviour _promo = null!;

    public BlastEventScreen() => SubscribeWhenActive(OnModuleChanged).To<Promotions>();

    /// <summary>The result of a round. Keeps the values of the ended round, because the profile has already moved on to the next one.</summary>
    public new sealed class GameResult : BlastScreen.GameResult
    {
        public required Promotions.BlastCompleteMinigameResponse response { get; init; }
        public required BlastScoreBlockView.Data scoreData { get; init; }
        public required Icon[] goalIcons { get; init; }
        public required int movesCount { get; init; }

        /// <summary>The points for the moves that were left.</summary>
        public required int movesScore { get; init; }

        public bool gameIsWon => response.result == Promotions.CompleteMinigame.Result.Win;
    }

    protected override LocationType DefaultLocation => LocationType.BlastMiniGame;

    protected override IEnumerable<BlastExpendableItemData> AvailableExpendables => EventProgress.AvailableExpendables;

    protected override BlastLevel? CurrentLevel => _promo.Progress?.blastLevel;

    BlastEventPromoProgress EventProgress => _promo.Progress!;

    /// <summary>The factor for the points of a win. It grows with each round that the player has won in a row.</summary>
    float StreakCoeff => _promo.Data.GetStreakRewardCoefficient(EventProgress.StreakCount);

    /// <summary>Shows the event's current level, whose round has already started. A round that was won before a restart is completed at once.</summary>
    /// <param name="round">The event, and the response to the start of the round. The response is null if the round was won before a restart.</param>
    public async Task Setup((BlastEventPromoBehaviour promo, Promotions.StartMinigameResponse? start) round)
    {
        _promo = round.promo;
        // The round ends together with the event. The player isn't asked.
        _promo.Ended.Follow(this, EndRound);
        var level = EventProgress.blastLevel!;
        await Setup(level);
        if (round.start is { } start)
            TrackStart(start, level);
    }

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        if (!Level!.IsWon)
            BlastBoardTutorial.Start(this, _promo.Data.tutorialCharacter!, AvailableExpendables).Forget();
    }

    protected override BlastProgressPanelView.Data CreateProgressData() => new(Level!, EventProgress.CurrentLevelIndex + 1, GetScoreData());

    protected override async Task<BlastScreen.GameResult?> CompleteGame()
    {
        // If the program closes from now on, the player isn't told that the round was lost.
        BlastEventPromoBehaviour.MarkRoundAsEnded();
        // After the end of the event, only a win counts, and only until the final leaderboard has been determined.
        bool counts = _promo.IsOpen || _promo.CanCount && Level!.IsWon;
        if (!counts)
            return null;
        // The request replaces the level in the profile with the next one, so everything about this one is read before.
        var level = EventProgress.blastLevel!;
        var game = DescribeRound(level);
        var scoreData = GetScoreData();
        int movesScore = EventProgress.MovesScore;
        int movesCount = level.moves;
        Icon[] goalIcons = [.. level.goals.Select(level.data.GetIcon).OfType<Icon>()];
        var response = await new Promotions.BlastEventCompleteMinigame
        {
            data = _promo.Data,
            canRestoreExtraLife = _promo.CanRestoreExtraLife,
            isQuit = HasLeft
        };
        TrackFinish(game, response);
        return new GameResult { response = response, scoreData = scoreData, movesScore = movesScore, movesCount = movesCount, goalIcons = goalIcons };
    }

    // If the event has just ended, Send returns null and nothing changes on the board. A clicked tile then only shakes.
    protected override async Task<Blast.RemoveTileResponse> RemoveTile(int x, int y) =>
        await _promo.Send(new Promotions.BlastEventRemoveTile { data = _promo.Data, x = x, y = y }) ?? new();

    protected override async Task<List<BlastField.ReshuffledItem>?> ReshuffleField() =>
        (await _promo.Send(new Promotions.BlastEventReshuffleField { data = _promo.Data }))?.items;

    protected override async Task<Blast.RemoveTileResponse> ApplyExpendableItem(int x, int y, BlastExpendableItemData expendable) =>
        await _promo.Send(new Promotions.BlastEventApplyExpendable { data = _promo.Data, x = x, y = y, expendableItem = expendable }) ?? new();

    protected override Task<ItemStack> ShowBuyMovesScreen() =>
        ScreenController.Screen<BlastEventMovesScreen>().Show(new BlastEventMovesScreen.Data(_promo)).WaitForResult<BlastEventMovesScreen, ItemStack>();

    protected override Task<bool> ShowCompleteScreen() =>
        ScreenController.Screen<BlastEventCompleteScreen>().Show(EventProgress).WaitForResult<BlastEventCompleteScreen, bool>();

    protected override Task<bool> EnsureEnoughExpendable(ItemStack stack) =>
        ScreenController.Screen<BlastEventBuyScreen>().Show(((IEventPromoBehavior?)_promo, stack)).WaitForResult<BlastEventBuyScreen, bool>();

    BlastScoreBlockView.Data GetScoreData() => new(EventProgress.blastLevel!.levelScore, new(isEnabled: EventProgress.LastGameWon, StreakCoeff));
}
