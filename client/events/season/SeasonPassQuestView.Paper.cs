using Corvane.Gui.Story;

namespace Corvane.Gui.Events;

public sealed partial class SeasonPassQuestView
{
    static readonly Lkey<LString, LString> WithItem = "[0]: [1]";

    /// <summary>The paper that describes a task. It is grey if the player has already got the task's points.</summary>
    sealed class Paper : UIComponent
    {
        public const float Width = 274, Height = 230;

        readonly ShapeImage _background = new();
        readonly Image _questImage = new() { KeepsAspect = true, TakesPointers = false };
        readonly Image _pointIcon = Icons.Image("seasonPoint", 92);
        readonly Label _reward = Lettering.Outlined("", 36);
        readonly Panel _points;
        readonly Label _text = Lettering.Plain("", 25).Centred(1.05f, smallest: 18);
        readonly Bar _progressBar = new(Tone.Leaf, 34);
        readonly UIComponent _completedRoot = Badge.Check(25);

        public Paper()
        {
            Rect.Size = new(Width, Height);
            With = [_background];
            _points = new() { Children = [_pointIcon.On(Anchor.Top, y: 51), _reward.On(Anchor.Top, y: 83)] };
            // While the points are hidden, the picture is in the middle.
            var top = new Row { Align = new(.5f), Children = [_questImage.Sized(118, 118), _points.Sized(98, 118)] };
            Children =
            [
                top.Sized(height: 118).In(Anchor.FillTop, new(0, 5, 0, 0)),
                _text.Sized(Width - 24, 58),
                _progressBar.Sized(Width - 40, 34).On(Anchor.Bottom, y: 30),
                _completedRoot.On(Anchor.TopRight, 8, 10)
            ];
        }

        /// <summary>The position from which the points fly to the progress bar, in screen coordinates.</summary>
        public Vector2 PointsOnScreen => _pointIcon.Rect.ScreenAt(.5f, .5f);

        public void SetData(Data data)
        {
            var quest = data.questData;
            var item = data.GetItem();
            _questImage.Sprite = item?.icon.GetSprite() ?? App.Assets.Get<Sprite>(QuestPicture.GetIcon(quest.elements.FirstOrDefault()));
            // The caption of a daily task doesn't say which item counts.
            _text.Localized(data.type == Type.Daily && item != null ? WithItem[quest.caption, item.caption] : quest.caption);
            _points.Object.Active = _progressBar.Object.Active = data.questProgress != null;
            _completedRoot.Object.Active = data.questProgress == null || data.CanComplete;
            if (data.questProgress is { } progress)
                ShowRunning(data, progress);
            else
                ShowCompleted();
        }

        /// <summary>Shows the points and the player's progress. If the task is done, the paper has a green frame.</summary>
        void ShowRunning(Data data, QuestProgress progress)
        {
            _background.Shape = new BlockShape(Palette.Card, 24, 7) { Ring = data.CanComplete ? Tone.Leaf.Face : null };
            _questImage.Color = Color.White;
            _text.On(Anchor.Top, y: 152);
            _text.Color = Palette.Cocoa;
            _reward.Text = $"+{data.GetAwards().Sum(award => award.amount)}";
            float target = progress.GetTargetValue(), done = MathF.Min(progress.GetProgress(), target);
            _progressBar.Value = target > 0 ? done / target : 1;
            _progressBar.Text = $"{(int)done:N0}/{(int)target:N0}";
        }

        /// <summary>Shows the task in grey. The text moves down, where the progress was.</summary>
        void ShowCompleted()
        {
            _background.Shape = new BlockShape(Tone.Off, 24, 7);
            _questImage.Color = Color.White.Fade(.55f);
            _text.On(Anchor.Top, y: 172);
            _text.Color = Tone.Off.Ink;
        }
    }
}
