/*
 * Shows tooltips on three panels: messages at given positions, tooltips made of several parts, and
 * tooltips that belong to an entity. On the first two panels, Put adds a button that passes its
 * own rect to a function, which shows a tooltip for that target. On the third, Hang places an
 * entity around each tooltip and shows the tooltip without waiting for a click. Tooltips added to
 * a panel stay there between clicks, so what one click puts into them is still there at the next.
 */
namespace Corvane.Gallery;

public sealed class TooltipsPage : GamePage
{
    static readonly SampleText Words = new(
        "Fresh bread! The whole street came out to smell it.",
        "Свежий хлеб! На его запах вышла вся улица.",
        "焼きたてのパン！いい匂いに、通りじゅうの人が出てきました。");

    static readonly Lkey Hint = ("UI.Hints.barn", "Is the barn full? Orders make room and bring coins.");

    [Template("Gallery/Items/Tooltips")]
    public static async Task<TooltipsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        ItemStack[] awards = [ItemStack.Money(240), ItemStack.Experience(18), SampleGame.Goods("strawberryJam", 2)];
        var sides = Stage(330);
        // LeftOrRight and Top stand here twice, so that they can be seen near both ends of the
        // row.
        TooltipPosition[] positions =
        [
            TooltipPosition.LeftOrRight, TooltipPosition.Top, TooltipPosition.Bottom, TooltipPosition.Left,
            TooltipPosition.Right, TooltipPosition.Center, TooltipPosition.LeftOrRight, TooltipPosition.Top
        ];
        // The tooltip is declared inside the loop, so each button captures its own. Buttons 190
        // wide at steps of 206 leave gaps of 16, and the eighth is placed at 30 + 7 * 206 = 1472
        // on a stage 1760 wide.
        for (int i = 0; i < positions.Length; i++)
        {
            var tooltip = sides.Object.AddChild(new MessageTooltip { position = positions[i] });
            Put(sides, $"{positions[i]}", i * 206, 0, target => tooltip.Show(target, Words));
        }
        Add("Tooltips beside their target, always inside the frame", sides);

        var parts = Stage(560);
        var gifts = parts.Object.AddChild(new AwardsTooltip());
        var header = new TooltipHeader();
        var built = parts.Object.AddChild(new ConstructibleTooltip(header));
        var level = parts.Object.AddChild(new HudLevelTooltip
        {
            position = TooltipPosition.Bottom,
            Rect = { Anchor = Anchor.Center, Position = new(330, 180) }
        });
        var pictures = parts.Object.AddChild(new SimpleTooltip(
            new Panel { With = [new Row { Gap = 12 }], Children = [Icons.Image("wheat", 84), Icons.Image("bread", 84)] })
        { position = TooltipPosition.Top });
        Put(parts, "Awards", 0, -180, target => gifts.Show(target, awards));
        Put(parts, "Parts", 330, -180, target =>
        {
            // The tooltip and its header are used again at each click. Without this call, a second
            // click would add its parts to those of the first.
            built.Clear();
            built.Add(header).SetData(awards[2].GetName(), awards[2].GetDescription());
            built.Add(new TooltipAwards()).SetData(awards);
            // The button's data is the action that closes the tooltip around it.
            built.Add(new TooltipButton(Tone.Leaf, GlobalKeys.Ok)).SetData(built.Close);
            built.Show(target, null);
        });
        Put(parts, "Level", 660, -180, target => level.Show(target, null));
        Put(parts, "Rising", 990, -180, target => SimpleBubble.ShowBubble(target, Words, default, 3));
        Put(parts, "Pictures", 1320, -180, pictures.Show);
        AddHelp(parts);
        Add("Tooltips with several parts", parts);

        var world = Stage(330);
        Hang(world, new BubbleTooltip(), 0, (tooltip, baker) => tooltip.Show(baker, Words, autoHide: false));
        Hang(world, new BubbleTooltip(), 500, (tooltip, baker) => tooltip.Show(baker, Words, autoHide: false, expanded: true));
        Hang(world, new EmojiTooltip("prosperity", "bread", "sunflower"), 1000, (tooltip, baker) => tooltip.Show(baker));
        Add("Tooltips above a person in the world", world);
    }

    static Panel Stage(float height) =>
        new() { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 } }], Rect = { Size = new(1760, height) } };

    /// <summary>
    /// Zero for y is the middle of the stage's height, and y grows upwards: on the stage 560 high,
    /// -180 lies 100 above the lower edge.
    /// </summary>
    static void Put(Panel stage, string text, float x, float y, Action<UIRect> open)
    {
        var button = new BlockButton(Tone.Leaf, text) { FontSize = 26, Rect = { Anchor = Anchor.Left, Position = new(30 + x, y), Size = new(190, 70) } };
        // Set in a separate step, because the handler uses the button itself, and the variable has
        // no value yet inside its own initializer.
        button.Clicked = () => open(button.Rect);
        stage.Object.AddChild(button);
    }

    static void AddHelp(Panel stage)
    {
        var tooltip = stage.Object.AddChild(new MessageTooltip { position = TooltipPosition.Top });
        stage.Object.AddChild(new RoundButton(Tone.Sky, "help", 36)
        {
            With = [new ButtonTooltipView(tooltip, Hint)],
            Rect = { Anchor = Anchor.Left, Position = new(1620, -180) }
        });
    }

    /// <summary>
    /// The panel has no size, so it only marks a point, 300 + x from the left edge and 40 above the
    /// lower one.
    /// </summary>
    static void Hang<T>(Panel stage, T tooltip, float x, Func<T, EntityBehaviour, Task> show) where T : EntityTooltipBase
    {
        var baker = new Baker();
        stage.Object.AddChild(new Panel
        {
            Rect = { Anchor = Anchor.BottomLeft, Position = new(300 + x, 40), Size = default },
            With = [baker],
            Children = [tooltip]
        });
        // Comes last, so that the tooltip and its entity are already in the tree when the tooltip
        // is shown.
        show(tooltip, baker).Forget();
    }

    sealed class Baker : EntityBehaviour;
}
