namespace Corvane.Gui;

/// <summary>Shows tips in the speech bubbles of townspeople while the player waits, each one once before the first is repeated.</summary>
/// <param name="bubbles">At least two. With a single one, the first tip would never disappear.</param>
public sealed class BubblesController(params BubblesController.Bubble[] bubbles)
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

    /// <summary>A townsperson at the bottom of the screen, with a speech bubble (<see cref="Kit.Bubble"/>) above them.</summary>
    public sealed class Bubble : UIComponent
    {
        const float PersonSize = 330, TextWidth = 300;

        readonly CanvasGroup _group = new() { Alpha = 0 };
        readonly Kit.Bubble _paper;

        /// <param name="person">The name of the person's picture.</param>
        /// <param name="x">The horizontal distance from the centre of the screen, in UI units. Negative values are on the left.</param>
        public Bubble(string person, float x)
        {
            var label = Lettering.Sentence("", 27);
            label.Rect.PreferredWidth = TextWidth;
            TextArea = new(label) { unlocalizeText = true };
            _paper = new(label)
            {
                With = [_group],
                Rect = { Anchor = Anchor.Top with { Pivot = new(.5f, 0) }, Position = new(0, 10) },
            };
            Rect.Anchor = Anchor.Bottom;
            Rect.Position = new(x, -20);
            Rect.Size = new(PersonSize);
            Children = [Icons.Image(person, PersonSize), _paper];
        }

        public LText TextArea { get; }

        /// <summary>The visible tip, or null while the speech bubble is hidden.</summary>
        public Lkey? Message { get; private set; }

        public void Show(Lkey message)
        {
            Message = message;
            TextArea.text = message;
            _group.FadeTo(1, .2f).InRealTime();
            _paper.Pop();
        }

        public void Hide(float seconds = .2f)
        {
            Message = null;
            _group.FadeTo(0, seconds).InRealTime();
        }

        /// <summary>Hides the speech bubble immediately, so that it isn't visible when the component is enabled again.</summary>
        protected override void OnDisable() => Hide(seconds: 0);
    }
}
