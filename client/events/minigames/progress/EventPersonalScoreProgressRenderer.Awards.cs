using Corvane.Gui.Shell;
using Corvane.Trade;

namespace Corvane.Gui.Events;

// Animates the points of a game that has completed a stage, and shows the awards. All methods return false if the animation must end early, because the
// screen has been destroyed or the game is taking the player to a new decoration in the town.
public sealed partial class EventPersonalScoreProgressRenderer
{
    /// <summary>Animates the points stage by stage. Also returns false if there was nothing to show.</summary>
    async Task<bool> ShowScoreAward(Promotions.CompleteMinigameResponse response)
    {
        if (EventProgress is not { } progress || Locked)
            return false;
        using var busy = Lock();
        // The player can't close the screen until all awards were shown.
        using var screenBusy = Object.GetAbove<UIScreen>(inactive: true)?.Lock();
        var awards = response.Stages!;
        _chainRenderer.Init(_promoData, awards);
        // A stage that was already full before the game has no new points.
        var stages = StageInfo.StageScoreFromTotal(progress.AwardData, response.LastScore, response.CurrentScore)
            .Where(stage => stage.startCurrent < stage.total);
        foreach (var (index, stage) in stages.Index())
        {
            await Trail.Fly(stage, from: (float)stage.startCurrent / stage.total);
            if (IsDestroyed)
                return false;
            bool hasAward = stage.IsCompletedNow && index < awards.Length;
            if (!hasAward)
                continue;
            bool canContinue = await ShowCurrentAward(response, index);
            if (!canContinue)
                return false;
            int awardsLeft = awards.Length - index - 1;
            _chainRenderer.SetCurrentAward(offset: awardsLeft);
        }
        return true;
    }

    /// <summary>Shows the award of a completed stage. With <c>useChain</c>, it appears on the path, otherwise on its own screen.</summary>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, int index)
    {
        await .1f;
        var promo = _promoData.MinigamePromo!;
        await promo.StartStageAwardTutorial();
        if (promo.AwardData.UseChain)
            return await ShowChainAward(response.Stages![index]);
        await promo.ShowStageAward(response.ForStage(index));
        return !IsDestroyed;
    }

    /// <summary>Shows an award on the path until the next click. Then a decoration is placed in the town, and other items fly to their counters.</summary>
    async Task<bool> ShowChainAward(Promotions.StageAwards won)
    {
        await _chainRenderer.ShowAward(won);
        if (IsDestroyed)
            return false;
        bool hasDecoration = won.awards.Any(stack => stack.stackType == StackType.SurpriseDecorSlot);
        var package = won.raw.FirstOrDefault(stack => stack.stackType == StackType.DropTable);
        if (hasDecoration && package is { exists: true, dropTable: SurpriseDecorChest chest })
        {
            bool leadsToTown = await GameSceneBureau.OpenSurpriseDecorChest(chest, won.awards);
            return !leadsToTown && !IsDestroyed;
        }
        DropSystem.DropFrom(Rect, won.awards);
        return true;
    }
}
