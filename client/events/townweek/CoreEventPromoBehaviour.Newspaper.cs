using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Events;

// Opens the newspaper: during the week with the articles, and afterwards with its last page, which gives the player the remaining awards.
public sealed partial class CoreEventPromoBehaviour
{
    /// <summary>Locked while the newspaper is open, including its last page.</summary>
    readonly NestedLock _reading = new();

    /// <summary>Opens the newspaper. Called automatically when it has something new, and for clicks on the event's icon.</summary>
    public async Task AutoTask()
    {
        if (IsDisposed || Progress is not { StartTime.Passed: true } || WorldController.Instance is not { IsAtHome: true })
            return;
        bool wantsToRead = await PlayIntroduction();
        // The player may have opened the newspaper already, because the introduction asks for a click on its icon.
        if (!wantsToRead || IsDisposed || _reading.Locked || Progress is not { } week)
            return;
        using var reading = _reading.Lock();
        // The week may have ended during the introduction.
        if (week.NeedSummarize)
            await SummaryPromo(week);
        else
            await ShowArticles(week);
    }

    /// <summary>Introduces the event to players who don't know it yet, unless the week is already over.</summary>
    /// <returns>False if the player has skipped the introduction, so that the newspaper shouldn't open now.</returns>
    async Task<bool> PlayIntroduction()
    {
        if (Progress is { NeedSummarize: true })
            return true;
        await CoreEventTutorial.TryStartCutScene();
        return await CoreEventTutorial.TryStartIntro();
    }

    async Task ShowArticles(CoreEventPromoProgress week)
    {
        StorageData.Data.StartWeek(week.StartTime.value, week.CurrentArticleIndex);
        await ScreenController.Screen<ArticlesScreen>().Show(this).WaitForClose();
    }

    /// <summary>Shows the last page, and ends the event when the player has closed it.</summary>
    async Task SummaryPromo(CoreEventPromoProgress week)
    {
        // Keeps the event from ending earlier.
        using (CompleteLock.Lock())
            await ShowLastPage(week);
        if (IsDisposed)
            return;
        StorageData.Data.Reset();
        await (CheckPromoFinish() ?? Task.CompletedTask);
    }

    /// <summary>Shows the last page, and gives the awards that the player hasn't taken yet. Completes when the player has closed the page.</summary>
    async Task ShowLastPage(CoreEventPromoProgress week)
    {
        ItemStack[] awards = [.. week.ArticleAwards, .. week.GlobalAwards];
        var screen = await ScreenController.Screen<ArticlesEndScreen>().Show(awards);
        using (screen.Lock())
            // The server refuses the request if the awards were given in the meantime.
            if (week.NeedSummarize)
                await new Promotions.SummarizeEvent { data = Data };
        screen.HoldAwards();
        await screen;
    }
}
