using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>Animates finished tasks of the season, whose points fly to the progress bar. Until then, the counters leave out the points.</summary>
/// <param name="quests">The tasks before the server has completed the finished ones. Unfinished tasks are ignored.</param>
/// <param name="isLeft">Returns whether the player has left the tab or the game has restarted, so that no further animation may start.</param>
sealed class SeasonPassFinishedQuests(IEnumerable<SeasonPassQuestView.Data> quests, Func<bool> isLeft) : IDisposable
{
    /// <summary>The delay between the animations of two tasks, in seconds.</summary>
    const float Interval = .5f;

    /// <summary>The points of each finished task. The counters leave them out from the creation of this object on.</summary>
    readonly Dictionary<SeasonPassQuestView.Data, FakeStack> _points =
        quests.Where(quest => quest.CanComplete).ToDictionary(quest => quest, quest => new FakeStack(quest.GetAwards()).Fly());

    public bool IsLeft => isLeft();

    public bool Contains(SeasonPassQuestView.Data? quest) => quest != null && _points.ContainsKey(quest);

    /// <summary>Animates the finished tasks of a list. Each animation starts a short time after the previous one has started.</summary>
    /// <param name="scroll">The view that scrolls to each card before its animation, or null.</param>
    public async Task Animate(IEnumerable<SeasonPassQuestView> cards, ScrollView? scroll = null)
    {
        var animations = new List<Task>();
        foreach (var card in cards)
        {
            if (card.data is not { } quest || !_points.TryGetValue(quest, out var points))
                continue;
            // The player may leave during each of these two waits.
            if (animations.Count > 0)
                await Wait.RealSeconds(Interval);
            if (scroll != null && !IsLeft)
                await GUIUtils.CenterScrollOnAsync(scroll, card.Rect, .25f);
            if (IsLeft)
                break;
            animations.Add(card.AnimateComplete(points));
        }
        await Task.WhenAll(animations);
    }

    /// <summary>Makes the counters include all points. If the player has left early, some of them haven't flown.</summary>
    public void Dispose()
    {
        foreach (var points in _points.Values)
            points.Dispose();
    }
}
