using Corvane.Events;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Trade;

namespace Corvane.Gui.Events;

/// <summary>Gives the player an award of the season, and shows it.</summary>
static class SeasonPassAwardTaking
{
    /// <summary>Gives the player an award. If the player's level is too low to use it, offers diamonds instead.</summary>
    /// <param name="screen">The season's screen. It is locked meanwhile, so that a second click does nothing.</param>
    public static async Task TakeAward(SeasonPassRewardsTab.AwardStackData award, SeasonPassScreen screen)
    {
        if (screen.Locked || SeasonPass.InstanceReadonly.progress is not { } season)
            return;
        using var busy = screen.Lock();
        bool canUse = season.IsAwardAvailable(award.index, award.isGold);
        if (!canUse)
        {
            bool takesDiamonds = await ScreenController.Screen<SeasonPassLockedAwardScreen>().Show(award).WaitForResult<SeasonPassLockedAwardScreen, bool>();
            AnalyticsEvent.SeasonPassCompensation(award.isGold, award.index, takesDiamonds).ClientTrack();
            if (!takesDiamonds)
                return;
        }
        await new SeasonPass.GetAward { index = award.index, isGolden = award.isGold };
        GameSceneSeasonPass.Get()?.UpdateAwardsCounter();
        // The server gives diamonds instead of an award that the player can't use.
        var received = canUse ? award.award : ItemStack.Cash(award.cashCompensation);
        var shown = await Show(received, GetGoldenAwards(season, award.index));
        // The panel of the golden pass may advertise this award, and must now advertise another one.
        if (award.standEnabled)
            screen.UpdateStand();
        if (canUse)
            await Use(received, shown);
    }

    /// <summary>Returns the golden awards that the player would have by now with the golden pass.</summary>
    /// <returns>Null if the player has the pass, or has already received the golden award of this stage.</returns>
    static SeasonPassRewardsTab.AwardItemBaseData[]? GetGoldenAwards(SeasonPassProgress season, int index) =>
        season.HasGoldenPass || season.IsReceived(index, isGolden: true)
            ? null
            : [.. SeasonPassRewardsTab.StageAwardData.GetAll(season).Take(season.lastCompletedStage + 1).Select(stage => stage.goldenAward)];

    static async Task<SeasonPassAwardScreen> Show(ItemStack received, SeasonPassRewardsTab.AwardItemBaseData[]? missed)
    {
        // The counters leave the award out until the screen closes. The award then flies to them.
        var flying = new FakeStack(received).Fly();
        var data = new SeasonPassAwardScreen.ViewData(new SeasonPassRewardsTab.AwardStackData(received), missed, flying);
        try
        {
            return await ScreenController.Screen<SeasonPassAwardScreen>().Show(data);
        }
        catch
        {
            flying.Dispose();
            throw;
        }
    }

    /// <summary>Opens a bureau chest or lets the player place a decoration, when the screen that shows it has closed. Does nothing for other awards.</summary>
    static async Task Use(ItemStack award, SeasonPassAwardScreen shown)
    {
        if (award.stackType == StackType.DropTable && award.dropTable is SurpriseDecorChest chest)
        {
            await shown;
            await GameSceneBureau.OpenPendingSurpriseDecorChest(chest);
        }
        else if (award.stackType == StackType.FarmDecor && ShopData.Instance.GetItem(award.decorData) is { } decor)
        {
            await shown;
            using var quiet = AutoScreenSystem.Lock();
            using var undisturbed = TutorialSystem.Lock();
            await ScreenController.LeaveFor(() => decor.Spawn(ShopScreen.DefaultItemPosition, fromInventory: true, isPositionFix: true));
        }
    }
}
