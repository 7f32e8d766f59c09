using Corvane.Gui.Story;
using Corvane.Kit;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>A task of the season, pegged to a wire. A click leads to where it is done.</summary>
public sealed class SeasonPassQuestView : UIComponent, IDataView<SeasonPassQuestView.QuestData>
{
    const float Width = 274, Height = 230, Pegs = 30;

    readonly ShapeImage _card = new();
    readonly Image _questImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Image _point = Icons.Image("seasonPoint", 92);
    readonly Label _reward = Lettering.Outlined("", 36), _text = Lettering.Plain("", 25).Centred(1.05f);
    readonly Bar _progressBar = new(Tone.Leaf, 34);
    readonly UIComponent _completedRoot = Badge.Check(25);

    public SeasonPassQuestView()
    {
        Rect.Size = new(Width, Height + Pegs);
        foreach (float peg in (float[])[40, Width - 40])
            this.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 5, 3), TakesPointers = false }.At(peg - 8, 0, 16, 46));
        var body = new Panel { With = [_card, new Button { Clicked = ShowBuilding }] }.At(0, Pegs, Width, Height);
        (_text.Wraps, _text.MinFontSize) = (true, 18);
        body.Add(_questImage, _point.Around(196, 56), _reward.Around(196, 88), _text, _progressBar.Around(Width / 2, 200, Width - 40, 34), _completedRoot.Around(Width - 8, 10));
        this.Add(body);
    }

    /// <summary>None for one that was handed in.</summary>
    public QuestProgress? Quest { get; private set; }

    /// <summary>Where its points are.</summary>
    public Vector2 RewardPlace => _point.Rect.ScreenAt(.5f, .5f);

    public void SetData(QuestData data)
    {
        Quest = data.questProgress;
        var quest = data.questData;
        bool isOver = Quest == null, isReady = data.CanComplete;
        var step = quest.elements.FirstOrDefault();
        var item = Quest != null && step is IItemReceiveQuestStep receive ? receive.GetItems(Quest.GetStep(step)).FirstOrDefault() : null;
        _card.Shape = new BlockShape(isOver ? Tone.Off : Palette.Card, 24, 7) { Ring = isReady ? Tone.Leaf.Face : null };
        _questImage.Sprite = item != null ? item.icon.GetSprite() : App.Assets.Get<Sprite>(QuestPicture.GetIcon(step));
        _questImage.Around(isOver ? Width / 2 : 88, 64, 118, 118);
        _questImage.Color = Color.White.Fade(isOver ? .55f : 1);
        _point.Object.Active = _reward.Object.Active = _progressBar.Object.Active = !isOver;
        _reward.Text = $"+{quest.awards.Sum(award => award.amount)}";
        _text.Localized(quest.caption);
        _text.Color = isOver ? Tone.Off.Ink : Palette.Cocoa;
        _text.Around(Width / 2, isOver ? 172 : 152, Width - 24, 58);
        _completedRoot.Object.Active = isOver || isReady;
        if (Quest == null)
            return;
        float target = Quest.GetTargetValue(), progress = MathF.Min(Quest.GetProgress(), target);
        _progressBar.Value = target > 0 ? progress / target : 1;
        _progressBar.Localized(GlobalKeys.Relative[((int)progress, (int)target)]);
    }

    void ShowBuilding()
    {
        if (Quest is { CanComplete: false } quest)
            QuestGuide.Show(quest).Forget();
    }

    /// <param name="questData">What it is.</param>
    /// <param name="questProgress">None for one that was handed in.</param>
    /// <param name="isReady">It was done on its day.</param>
    public sealed record QuestData(QuestBaseData questData, QuestProgress? questProgress, bool isReady = false)
    {
        public bool CanComplete => questProgress != null && (isReady || questProgress.CanComplete);
    }
}
