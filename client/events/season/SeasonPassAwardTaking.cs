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
    /// <summary>Gives the player the award, or diamonds instead if the player can't use it yet and prefers them.</summary>
    /// <param name="screen">The season's screen, which is locked meanwhile. If it is null or locked already, nothing happens.</param>
    public static async Task TakeAward(SeasonPassRewardsTab.AwardStackData award, SeasonPassScreen? screen)
    {
        if (screen is not { Locked: false } || SeasonPass.InstanceReadonly.progress is not { } season)
            return;
        using var busy = screen.Lock();
        // False if the player's level is too low for the item.
        bool canUse = season.IsAwardAvailable(award.index, award.isGold);
        if (!canUse)
        {
            bool takesDiamonds = await OfferDiamonds(award);
            if (!takesDiamonds)
                return;
        }
        await new SeasonPass.GetAward { index = award.index, isGolden = award.isGold };
        GameSceneSeasonPass.Get()?.UpdateAwardsCounter();
        var taken = canUse ? award : new SeasonPassRewardsTab.AwardStackData(ItemStack.Cash(award.cashCompensation));
        var shown = await Show(taken, GetGoldenAwards(season, award));
        // The panel of the golden pass may advertise this award, and must now advertise another one.
        if (award.standEnabled)
            screen.UpdateStand();
        if (canUse)
            await Use(award.award, shown);
    }

    /// <summary>Lets the player choose between diamonds and waiting.</summary>
    /// <returns>True for diamonds.</returns>
    static async Task<bool> OfferDiamonds(SeasonPassRewardsTab.AwardStackData award)
    {
        bool isAccepted = await ScreenController.Screen<SeasonPassLockedAwardScreen>().Show(award).WaitForResult<SeasonPassLockedAwardScreen, bool>();
        AnalyticsEvent.SeasonPassCompensation(award.isGold, award.index, isAccepted).ClientTrack();
        return isAccepted;
    }

    /// <summary>Returns the golden awards that the player would get by buying the golden pass, or null if the player already has it.</summary>
    static SeasonPassRewardsTab.AwardItemBaseData[]? GetGoldenAwards(SeasonPassProgress season, SeasonPassRewardsTab.AwardStackData taken)
    {
        if (taken.isGold || season.HasGoldenPass || season.IsReceived(taken.index, isGolden: true))
            return null;
        var completed = SeasonPassRewardsTab.StageAwardData.GetAll(season).Take(season.lastCompletedStage + 1);
        return [.. completed.Select(stage => stage.goldenAward)];
    }

    static async Task<SeasonPassAwardScreen> Show(SeasonPassRewardsTab.AwardStackData taken, SeasonPassRewardsTab.AwardItemBaseData[]? missed)
    {
        // The counters leave the award out until the screen closes and the award flies to them.
        var flying = new FakeStack(taken.award).Fly();
        try
        {
            return await ScreenController.Screen<SeasonPassAwardScreen>().Show(new SeasonPassAwardScreen.ViewData(taken, missed, flying));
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
            await Place(decor);
        }
    }

    static async Task Place(IShopEntityItem decor)
    {
        using var quiet = AutoScreenSystem.Lock();
        using var undisturbed = TutorialSystem.Lock();
        await ScreenController.LeaveFor(() => decor.Spawn(ShopScreen.DefaultItemPosition, fromInventory: true, isPositionFix: true));
    }
}
