using Corvane.Gui.Shell;
using Corvane.Trade;

namespace Corvane.Gui.Events;

// Animates the new points after a game, and shows the award of each stage that they have completed.
public sealed partial class EventPersonalScoreProgressRenderer
{
    /// <summary>Moves the progress through the stages up to the new score, and shows the award after each completed one.</summary>
    /// <returns>True if the player has seen all awards and is still on this screen.</returns>
    async Task<bool> ShowScoreAward(Promotions.CompleteMinigameResponse response)
    {
        if (EventProgress is not { } progress || Locked)
            return false;
        using var busy = Lock();
        // The player can't close the screen until all awards were shown.
        using var screenBusy = Object.GetAbove<UIScreen>(inactive: true)?.Lock();
        _chainRenderer.Init(_promoData, response.Stages!);
        // One award for each completed stage, in the same order.
        var awards = new Queue<Promotions.StageAwards>(response.Stages!);
        var stages = StageInfo.StageScoreFromTotal(progress.AwardData, response.LastScore, response.CurrentScore);
        foreach (var stage in stages.Where(stage => stage.startCurrent < stage.total))
        {
            await Trail.Fly(stage, from: (float)stage.startCurrent / stage.total);
            if (IsDestroyed)
                return false;
            if (!stage.IsCompletedNow || !awards.TryDequeue(out var won))
                continue;
            bool isStillHere = await ShowCurrentAward(response, won);
            if (!isStillHere)
                return false;
            _chainRenderer.SetCurrentAward(offset: awards.Count);
        }
        return true;
    }

    /// <summary>Shows the award of a completed stage. With <c>useChain</c>, it appears on the path, otherwise on its own screen.</summary>
    /// <returns>True if the player is still on this screen afterwards.</returns>
    async Task<bool> ShowCurrentAward(Promotions.CompleteMinigameResponse response, Promotions.StageAwards won)
    {
        // The player sees the completed stage for a moment.
        await .1f;
        var promo = _promoData.MinigamePromo!;
        await promo.StartStageAwardTutorial();
        if (promo.AwardData.UseChain)
            return await ShowChainAward(won);
        await promo.ShowStageAward(response.ForStage(won));
        return !IsDestroyed;
    }

    /// <summary>Shows an award on the path until the next click. Then opens a chest with a decoration, or lets the items fly to their counters.</summary>
    /// <returns>True if the player is still on this screen. A new decoration takes them to the town.</returns>
    async Task<bool> ShowChainAward(Promotions.StageAwards won)
    {
        await _chainRenderer.ShowAward(won);
        if (IsDestroyed)
            return false;
        bool leadsToTown = false;
        if (won.GetDecorChest() is { } chest)
            leadsToTown = await GameSceneBureau.OpenSurpriseDecorChest(chest, won.awards);
        else
            DropSystem.DropFrom(Rect, won.awards);
        return !leadsToTown && !IsDestroyed;
    }
}
