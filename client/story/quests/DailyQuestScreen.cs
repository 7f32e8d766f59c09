using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows the daily quest: a basket that receives one product for each completed order.</summary>
public sealed class DailyQuestScreen : QuestGiverScreen, IScreenSetup, IDebugWidget
{
    static readonly Lkey Collect = "Collect";

    /// <summary>The width of the content on the paper, and the largest space for each product, in UI units.</summary>
    const float Width = 800, MaxWidth = 150;

    /// <summary>The icons of the products in the basket, in this order. After the last one, the first one follows again.</summary>
    static readonly string[] Goods = ["bread", "milk", "strawberryJam", "egg", "cheese", "apple", "honey"];

    readonly Label _task = Lettering.Plain("", 36);
    readonly Row _products = new() { Align = new(.5f) };
    readonly TitleBoard _count = new("", 46, 210);
    readonly ItemStackList _rewardList = new(() => new ItemStackView(74))
    {
        container = new Row { Gap = 56, Align = new(.5f), With = [(WellShape.Butter with { Radius = 28 }).Drawn()] }
    };

    public DailyQuestScreen() : base(new(1180, 800), aside: 150, new CharacterFigure(960) { IsMirrored = true }.OnFoot(-100, 996))
    {
        Paper.Board.Localized(DailyQuestData.Instance.caption);
        var basket = new BasketShape(Tone.Berry.Face).Drawn();
        basket.Add(_count.On(Anchor.Top, y: 126));
        CompleteQuestsButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => CompleteQuestsClick().Forget() }.Localized(Collect);
        Paper.Content.Add(new Column
        {
            Gap = 24,
            Align = new(.5f, 1),
            Children =
            [
                _task.Centred().Sized(Width, 50),
                // The basket covers the lower part of the products.
                new Panel
                {
                    Children = [_products.Sized(height: 168).In(Anchor.FillTop), basket.Sized(height: 188).In(Anchor.FillBottom)]
                }.Sized(Width, 330),
                _rewardList.container.Sized(Width, 124),
                CompleteQuestsButton.Sized(440, 112)
            ]
        }.Sized(Width).In(Anchor.TopRight, new(0, 50, 84, 0)));
        SubscribeWhenActive(Refresh).To<Quests>();
    }

    public BlockButton CompleteQuestsButton { get; }

    public Task Setup()
    {
        Refresh();
        return Giver.Show(QuestGiverView.GetGiver(DailyQuestData.Instance));
    }

    bool IDebugWidget.DebugEnabled => true;

    /// <summary>Draws nothing. The developers' console writes the name of the screen above this, so it tells which screen is open.</summary>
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
        ShowProducts(current, target);
    }

    void ShowProducts(int current, int target)
    {
        _products.Object.DestroyChildren();
        float width = MathF.Min(MaxWidth, (Width - 60) / target);
        for (int i = 0; i < target; i++)
        {
            var product = i < current ? Product(Goods[i % Goods.Length], width) : FreePlace(i + 1, width);
            _products.Add(product.Sized(width, 168));
        }
    }

    static Panel Product(string icon, float width) => new()
    {
        Children = [Icons.Image(icon, width * 1.21f), Badge.Check(21).On(Anchor.TopRight, width * .13f, 26)]
    };

    /// <summary>Creates the view of an order that is still missing: a dashed circle with its number.</summary>
    static Panel FreePlace(int number, float width)
    {
        float radius = width * .39f;
        var circle = new PlateShape(Palette.Butter, radius) { Line = (Palette.Crust, 4), IsDashed = true }.Drawn().Sized(2 * radius, 2 * radius);
        // The number is above the centre, because the basket covers the lower part of the circle.
        circle.Add(Lettering.Plain($"{number}", 46, Palette.Crust).Centred().Sized(height: 60).In(Anchor.FillTop, new(0, width * .08f, 0, 0)));
        return new Panel { Children = [circle] };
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
