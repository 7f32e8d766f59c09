namespace Corvane.Gui;

public sealed partial class BubblesController
{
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
