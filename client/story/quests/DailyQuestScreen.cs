using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows the daily quest: a basket that receives one product for each completed order.</summary>
public sealed class DailyQuestScreen : QuestGiverScreen, IScreenSetup, IDebugWidget
{
    static readonly Lkey Collect = "Collect";

    /// <summary>The centre and the width of the content on the paper, and the largest distance between two products, in UI units.</summary>
    const float Center = 668, Width = 800, Step = 150;

    /// <summary>The icons of the products in the basket, in this order. After the last one, the first one follows again.</summary>
    static readonly string[] Goods = ["bread", "milk", "strawberryJam", "egg", "cheese", "apple", "honey"];

    readonly Label _task = Lettering.Plain("", 36);
    readonly Panel _shelf = new();
    readonly TitleBoard _count = new("", 46, 210);
    readonly ItemStackList _rewardList = new(() => new ItemStackView(74)) { container = new Panel { With = [new Row { Gap = 56, Align = new(.5f) }] } };

    public DailyQuestScreen() : base(150, new(1180, 800))
    {
        Paper.Board.Localized(DailyQuestData.Instance.caption);
        var prize = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 }, TakesPointers = false }] };
        prize.Add(_rewardList.container.At(10, 12, 780, 100));
        var basket = new ShapeImage { Shape = new BasketShape(Tone.Berry.Face), TakesPointers = false };
        basket.Add(_count.Around(Width / 2, 126));
        CompleteQuestsButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => CompleteQuestsClick().Forget() }.Localized(Collect);
        Paper.Content.Add(
            _task.At(Center - Width / 2, 56, Width, 50).Centred(),
            _shelf.At(Center - Width / 2, 120, Width, 200),
            basket.At(Center - Width / 2, 262, Width, 188),
            prize.At(Center - Width / 2, 474, Width, 124),
            CompleteQuestsButton.At(Center - 220, 626, 440, 112));
        SubscribeWhenActive(Refresh).To<Quests>();
    }

    public BlockButton CompleteQuestsButton { get; }

    public Task Setup()
    {
        Refresh();
        return ShowGiver(QuestGiverView.GetGiver(DailyQuestData.Instance), 960, new(-100, 996), isMirrored: true);
    }

    bool IDebugWidget.DebugEnabled => true;

    void IDebugWidget.DebugGUI(DebugGui gui) { }

    void Refresh()
    {
        var data = DailyQuestData.Instance;
        var quest = QuestSystem.GetAvailableQuest(data)?.progress;
        _rewardList.SetData(data.GetAllAwards(quest).WithoutUselessExperience());
        CompleteQuestsButton.Interactable = data.CanComplete();
        var step = quest?.GetStep(data.elements[0]);
        int target = (int)(step?.GetTargetValue() ?? 0), current = Math.Clamp((int)(step?.GetProgress() ?? 0), 0, target);
        _task.Localized(data.elements[0].caption);
        _count.Localized(GlobalKeys.Relative[current, target]);
        _shelf.Object.DestroyChildren();
        for (int i = 0; i < target; i++)
            AddProduct(i, target, isFilled: i < current);
    }

    void AddProduct(int index, int count, bool isFilled)
    {
        float step = MathF.Min(Step, (Width - 60) / count), x = Width / 2 + (index - (count - 1) / 2f) * step;
        if (isFilled)
        {
            _shelf.Add(Icons.Image(Goods[index % Goods.Length], step * 1.21f).Around(x, 84), Badge.Check(21).Around(x + step * .37f, 26));
            return;
        }
        var free = new Panel
        {
            With =
            [
                new ShapeImage { Shape = new PlateShape(Palette.Butter, step * .39f) { Line = (Palette.Crust, 4), IsDashed = true }, TakesPointers = false }
            ]
        };
        free.Add(Lettering.Plain($"{index + 1}", 46, Palette.Crust).At(0, step * .08f, step * .78f, 60).Centred());
        _shelf.Add(free.Around(x, 84, step * .78f, step * .78f));
    }

    async Task CompleteQuestsClick()
    {
        var quest = QuestSystem.GetAvailableQuest(DailyQuestData.Instance);
        Close();
        if (quest is not { CanComplete: true })
            return;
        var awards = quest.data.GetAllAwards(quest.progress).ToArray();
        var position = CompleteQuestsButton.Rect.ScreenAt(.5f, .5f);
        await quest.Complete();
        if (MainScreen.Instance is { } main)
            DropSystem.Drop(awards, position, main);
    }
}
