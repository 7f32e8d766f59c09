/*
 * Lays out a task's card once in the constructor, then fills it in SetData, which sets the colours
 * and visibility for both finished and unfinished tasks on each call, so the same view can be
 * given another task.
 */
namespace Corvane.Gui.Story;

/// <summary>Shows one task of a quest and its progress.</summary>
public sealed class QuestStepView : UIComponent, IDataView<QuestStepProgress>
{
    static readonly Tone Ready = Palette.Card with { Face = Color.Hex(0xEAF3CF), Lip = Color.Hex(0xB9CF86) };

    readonly ShapeImage _card = new() { TakesPointers = false };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _title = Lettering.Plain("", 29).LeftAligned(24, 1.05f), _progress = Lettering.Plain("", 30, Palette.Mocha);
    readonly UIComponent _readyMark = Badge.Check(22);

    public QuestStepView()
    {
        const float iconSize = 84, gap = 12, progressSpace = 110;
        // The width matches LeftWidth in QuestScreen, whose left column holds these cards.
        Rect.Size = new(520, 88);
        With = [_card];
        // The title gets 520 - 108 - 110 = 302 units. The count and the check mark share the space
        // to its right, as only one is visible.
        this.Add(
            _icon.Sized(iconSize, iconSize).In(Anchor.Left, new(gap, 0, 0, 4)),
            _title.In(Anchor.Fill, new(gap + iconSize + gap, 4, progressSpace, 10)),
            _progress.In(Anchor.Right, new(0, 0, 20, 6)),
            _readyMark.In(Anchor.Right, new(0, 0, 20, 6)));
    }

    public void SetData(QuestStepProgress data)
    {
        float target = data.GetTargetValue();
        // A target of 0 counts as ready, since 0 >= 0. A negative one would make Clamp throw.
        float current = Math.Clamp(data.GetProgress(), 0, target);
        bool isReady = current >= target;
        _card.Shape = new BlockShape(isReady ? Ready : Palette.Card, 26, 6);
        _icon.Sprite = App.Assets.Get<Sprite>(QuestPicture.GetIcon(data.step));
        _title.Localized(data.step.caption);
        _title.Color = isReady ? Tone.Leaf.Ink : Palette.Cocoa;
        // A task to unlock a district also counts the previous district, so it shows 1/2 instead of 0/1.
        int extra = data.step is UnlockDistrictStep ? 1 : 0;
        // The casts drop fractions, so 2.9 of 3 reads 2/3, not 3/3, while the task is unfinished.
        _progress.Text = $"{(int)current + extra:N0}/{(int)target + extra:N0}";
        _progress.Object.Active = !isReady;
        _readyMark.Object.Active = isReady;
    }
}
