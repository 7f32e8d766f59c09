namespace Corvane.Gui;

/// <summary>Shows tips in the speech bubbles of townspeople while the player waits. A tip is repeated only after all others were shown.</summary>
/// <param name="bubbles">At least two. With a single one, the first tip would never disappear.</param>
public sealed partial class BubblesController(params BubblesController.Bubble[] bubbles)
{
    readonly Bubble[] Bubbles = bubbles;

    /// <summary>The bubbles and tips that haven't had their turn. Kept between loading screens until the game is closed.</summary>
    readonly Queue<Bubble> hidedBubbles = [];
    readonly Queue<Lkey> hidedMessages = [];

    /// <summary>The visible bubbles, starting with the oldest one, which disappears first.</summary>
    readonly Queue<Bubble> showedBubbles = [];

    IEnumerable<Lkey> showedMessages => showedBubbles.Select(bubble => bubble.Message).OfType<Lkey>();

    /// <summary>Shows a tip immediately, and another one every few seconds or when the player clicks. Never ends on its own.</summary>
    public IEnumerator<Wait> ShowingBubble(BubblesPhrases phrases)
    {
        foreach (var bubble in Bubbles)
            bubble.Hide();
        showedBubbles.Clear();
        while (true)
        {
            ShowBubble(phrases);
            // Clicks only count from the next frame on. Otherwise, one click would show many tips.
            yield return Wait.NextFrame;
            float secondsLeft = phrases.GetRandomShowNextTime();
            while (secondsLeft >= 0 && !App.Input.Released(MouseButton.Left))
            {
                yield return Wait.NextFrame;
                secondsLeft -= App.Clock.RealDelta;
            }
        }
    }

    /// <summary>Shows a new tip. If there are already as many as possible, the oldest one disappears.</summary>
    void ShowBubble(BubblesPhrases phrases)
    {
        var message = TakeNext(hidedMessages, phrases.Keys, showedMessages);
        var bubble = TakeNext(hidedBubbles, Bubbles, showedBubbles);
        if (message == null || bubble == null)
            return;
        // One person always stays free for the next tip. The oldest tip disappears only now, so that TakeNext can't choose it again at once.
        int limit = Math.Min(phrases.MaxActiveBubbles, Bubbles.Length - 1);
        if (showedBubbles.Count >= limit && showedBubbles.TryDequeue(out var oldest))
            oldest.Hide();
        bubble.Show(message);
        showedBubbles.Enqueue(bubble);
    }

    /// <summary>Takes the next entry from the unused ones. If none are left, first adds all entries that aren't visible, in random order.</summary>
    /// <returns>Null if all entries are visible.</returns>
    static T? TakeNext<T>(Queue<T> unused, IEnumerable<T> all, IEnumerable<T> visible) where T : class
    {
        if (unused.Count == 0)
            foreach (var entry in all.Except(visible).Shuffle())
                unused.Enqueue(entry);
        unused.TryDequeue(out var next);
        return next;
    }
}
