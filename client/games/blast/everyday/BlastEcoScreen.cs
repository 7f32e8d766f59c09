using Corvane.Games;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>An everyday round of the tile puzzle in the sorting yard, as opposed to a round of the event.</summary>
/// <remarks>The base class plays the round. This one sends the player's moves to the server.</remarks>
public sealed class BlastEcoScreen : BlastScreen
{
    static readonly Lkey LostRound = "The game closed during a round. The round and its gloves are lost.";

    public BlastEcoScreen() => SubscribeWhenActive(OnModuleChanged).To<Blast>();

    /// <summary>The rewards of an everyday round. The base class's type of the same name has no members, because events give other rewards.</summary>
    public new sealed class GameResult(Blast.CompleteResponse response) : BlastScreen.GameResult
    {
        public bool IsWon => levelReward != null;
        public ItemStack[]? levelReward => response.levelReward;
        public IReadOnlyList<Blast.CompleteResponse.DailyReward> dailyRewards => response.dailyRewards ?? [];

        /// <summary>The reward for unlocking the daily rewards, or null if they weren't unlocked by this round.</summary>
        public ItemStack[]? unlockReward => response.unlockReward;

        /// <summary>The number of rounds won on the day of this round. Stored here, because the count in the profile restarts with each day.</summary>
        public int completedToday { get; } = Blast.InstanceReadonly.GetCompletedToday();
    }

    protected override LocationType DefaultLocation => LocationType.Blast;
    protected override IEnumerable<BlastExpendableItemData> AvailableExpendables => Blast.AvailableExpendables;
    protected override BlastLevel? CurrentLevel => Blast.InstanceReadonly.level;

    /// <summary>Shows the player's current level, and starts a round if the level isn't won yet.</summary>
    public override async Task Setup(BlastLevel level)
    {
        // The program can close between a win and its rewards. That round has already been paid for, and only needs to be completed.
        if (!level.IsWon)
        {
            await new Blast.Start();
            Storage.Player().Begin();
        }
        // By now, the profile may contain another object for the level.
        await base.Setup(CurrentLevel ?? level);
    }

    /// <summary>Tells the player if the last round was lost because the program was closed. A round that was already won isn't lost.</summary>
    public static Task ShowLossMessage() =>
        Blast.InstanceReadonly.level is { IsWon: true } ? Task.CompletedTask : Storage.Player().ShowLossMessage(LostRound);

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        AnalyticsEvent.BlastPlayStart(Level!).ClientTrack();
        if (!Level!.IsWon)
            BlastBoardTutorial.Start(this, GlobalConfigs.Instance.characters.avani, AvailableExpendables).Forget();
    }

    protected override BlastProgressPanelView.Data CreateProgressData() => new(Level!, Blast.InstanceReadonly.plays + 1);

    protected override async Task<BlastScreen.GameResult?> CompleteGame()
    {
        // If the program closes from now on, the player isn't told that the round was lost.
        Storage.Player().End();
        AnalyticsEvent.BlastPlayFinish(Level!, Session.TimePassed, Session.madeMoves, Level!.buyMoves * Level.MovesBuyAmount).ClientTrack();
        return new GameResult(await new Blast.Complete { timezone = GameTime.timezone });
    }

    protected override Task Celebrate()
    {
        // The overlay stays visible when the rewards are shown, so the confetti isn't interrupted.
        Confetti.Rain(TooltipOverlayCanvas.Instance, 60);
        return base.Celebrate();
    }

    protected override Task<ItemStack> ShowBuyMovesScreen() =>
        ScreenController.Screen<BlastMovesScreen>().Show(Level!).WaitForResult<BlastMovesScreen, ItemStack>();

    protected override Task<bool> ShowCompleteScreen() =>
        ScreenController.Screen<BlastCompleteScreen>().Show(Level!).WaitForResult<BlastCompleteScreen, bool>();

    protected override async Task<Blast.RemoveTileResponse> RemoveTile(int x, int y) => await new Blast.RemoveTile { x = x, y = y };
    protected override async Task<List<BlastField.ReshuffledItem>?> ReshuffleField() => (await new Blast.Reshuffle()).items;
    protected override async Task<Blast.RemoveTileResponse> ApplyExpendableItem(int x, int y, BlastExpendableItemData expendable) =>
        await new Blast.ApplyExpendable { x = x, y = y, expendableItem = expendable };

    protected override async Task CheatMoves(int moves) => await new Cheat.SetEcoBlastMoves { moves = moves };
    protected override async Task CheatCompleteLevel(bool lastMove) => await new Cheat.CompleteEcoBlastLevel { lastMove = lastMove };
    protected override async Task<List<BlastField.ReshuffledItem>?> CheatReshuffleField() => (await new Cheat.ReshuffleEcoBlastField()).items;
    protected override async Task CheatCreateField() => await new Cheat.CreateEcoBlastField();
    protected override async Task<Vector2Int> CheatGetBlastBestToRemove() => (await new Cheat.GetEcoBlastBestToRemove()).position;

    /// <summary>Remembers on this device whether a round has begun but not ended.</summary>
    sealed class Storage : LocalStorage.LocalStorageData<BlastEcoScreen, BegunRound>;
}
