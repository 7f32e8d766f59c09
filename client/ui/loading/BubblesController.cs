using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Lets townspeople tell the waiting player something useful. A phrase comes again only when all others have been told.</summary>
public sealed class BubblesController(params BubblesController.Bubble[] Bubbles)
{
    readonly List<Bubble> hidedBubbles = [], showedBubbles = [];
    readonly List<Lkey> hidedMessages = [], showedMessages = [];

    /// <summary>One phrase at once, and the next ones after a while or when the player taps. It never ends by itself.</summary>
    public IEnumerator<Wait> ShowingBubble(BubblesPhrases phrases)
    {
        foreach (var bubble in Bubbles)
            bubble.Hide();
        showedBubbles.Clear();
        showedMessages.Clear();
        while (true)
        {
            ShowBubble(phrases);
            yield return Wait.NextFrame;
            for (float wait = phrases.GetRandomShowNextTime(); wait >= 0 && !App.Input.Released(MouseButton.Left); wait -= App.Clock.RealDelta)
                yield return Wait.NextFrame;
        }
    }

    void ShowBubble(BubblesPhrases phrases)
    {
        if (showedBubbles.Count == Bubbles.Length)
            HideOldest();
        if (TakeAny(hidedBubbles, Bubbles, showedBubbles) is not { } bubble || TakeAny(hidedMessages, phrases.Keys, showedMessages) is not { } message)
            return;
        // Not earlier, or the same phrase could come again at once.
        if (showedBubbles.Count >= phrases.MaxActiveBubbles)
            HideOldest();
        bubble.Show(message);
        showedBubbles.Add(bubble);
        showedMessages.Add(message);
    }

    void HideOldest()
    {
        if (showedBubbles.Count == 0)
            return;
        showedBubbles[0].Hide();
        showedBubbles.RemoveAt(0);
        showedMessages.RemoveAt(0);
    }

    /// <summary>One that wasn't taken since the list was last filled; null when all are on the screen.</summary>
    static T? TakeAny<T>(List<T> hidden, IEnumerable<T> all, List<T> shown) where T : class
    {
        if (hidden.Count == 0)
            hidden.AddRange(all.Except(shown));
        if (hidden.Count == 0)
            return null;
        int index = Random.Shared.Next(hidden.Count);
        var taken = hidden[index];
        hidden.RemoveAt(index);
        return taken;
    }

    /// <summary>Somebody who looks in from below, with what they say over their head.</summary>
    public sealed class Bubble : UIComponent
    {
        const float PersonSize = 330, TextWidth = 300;

        readonly CanvasGroup _group = new() { Alpha = 0 };
        readonly Kit.Bubble _paper;

        /// <param name="person">Name of the picture.</param>
        /// <param name="x">Where they stand, from the middle of the screen.</param>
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

        /// <summary>They have something to say.</summary>
        public bool IsShown { get; private set; }

        public void Show(Lkey message)
        {
            IsShown = true;
            TextArea.text = message;
            _group.FadeTo(1, .2f).InRealTime();
            _paper.Pop();
        }

        public void Hide() => Hide(seconds: .2f);

        /// <summary>Who comes back begins anew.</summary>
        protected override void OnDisable() => Hide(seconds: 0);

        void Hide(float seconds)
        {
            IsShown = false;
            _group.FadeTo(0, seconds).InRealTime();
        }
    }
}
