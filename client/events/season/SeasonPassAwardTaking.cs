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
        if (season.IsAwardAvailable(award.index, award.isGold))
        {
            var shown = await Take(award, received: award, season, screen);
            await Use(award.award, shown);
            return;
        }
        bool takesDiamonds = await OfferDiamonds(award);
        if (takesDiamonds)
            await Take(award, received: new(ItemStack.Cash(award.cashCompensation)), season, screen);
    }

    /// <summary>Lets the player choose between waiting and diamonds. Returns true for diamonds.</summary>
    static async Task<bool> OfferDiamonds(SeasonPassRewardsTab.AwardStackData award)
    {
        bool isAccepted = await ScreenController.Screen<SeasonPassLockedAwardScreen>().Show(award).WaitForResult<SeasonPassLockedAwardScreen, bool>();
        AnalyticsEvent.SeasonPassCompensation(award.isGold, award.index, isAccepted).ClientTrack();
        return isAccepted;
    }

    /// <summary>Asks the server for an award, and opens a screen that shows what the player gets.</summary>
    /// <param name="received">The award itself, or the diamonds that the server gives instead of an award that the player can't use.</param>
    static async Task<SeasonPassAwardScreen> Take(
        SeasonPassRewardsTab.AwardStackData award, SeasonPassRewardsTab.AwardStackData received, SeasonPassProgress season, SeasonPassScreen screen)
    {
        await new SeasonPass.GetAward { index = award.index, isGolden = award.isGold };
        GameSceneSeasonPass.Get()?.UpdateAwardsCounter();
        var shown = await Show(received, GetGoldenAwards(season, award.index));
        // The panel of the golden pass may advertise this award, and must now advertise another one.
        if (award.standEnabled)
            screen.UpdateStand();
        return shown;
    }

    /// <summary>Returns the golden awards that the player would have by now with the golden pass.</summary>
    /// <returns>Null if the player has the pass, or has already received the golden award of this stage.</returns>
    static SeasonPassRewardsTab.AwardItemBaseData[]? GetGoldenAwards(SeasonPassProgress season, int index) =>
        season.HasGoldenPass || season.IsReceived(index, isGolden: true)
            ? null
            : [.. SeasonPassRewardsTab.StageAwardData.GetAll(season).Take(season.lastCompletedStage + 1).Select(stage => stage.goldenAward)];

    static async Task<SeasonPassAwardScreen> Show(SeasonPassRewardsTab.AwardStackData received, SeasonPassRewardsTab.AwardItemBaseData[]? missed)
    {
        // Until this is disposed, the counters leave the award out. The screen does that when it closes and the award flies to them.
        var flying = new FakeStack(received.award).Fly();
        try
        {
            return await ScreenController.Screen<SeasonPassAwardScreen>().Show(new SeasonPassAwardScreen.ViewData(received, missed, flying));
        }
        catch
        {
            flying.Dispose();
            throw;
        }
    }

    /// <summary>Opens a chest or lets the player place a decoration, as soon as the screen that shows it has closed. Does nothing for other awards.</summary>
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
