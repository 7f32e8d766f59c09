using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Covers the picture of an item. Pressing it shows what the item is and where it comes from. Holding it takes the player there.</summary>
public sealed class ItemFinderView : LongTapHandler
{
    public ItemFinderView()
    {
        SetTapTime(seconds: 2);
        this.In(Anchor.Fill);
        With = [new TouchArea()];
    }

    public ItemStack Stack { get; set; }

    /// <summary>Shows the tooltip. It stays open until the player presses something else.</summary>
    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        FindOrCreateTooltip().Show(Rect, Stack);
    }

    protected override void HandleLongTap()
    {
        FindOrCreateTooltip().Close();
        ItemFinderUtils.ShowBuilding(Stack, needTap: true).Forget();
    }

    /// <summary>Returns the tooltip that all items of a screen share. It is in front of everything else on the screen.</summary>
    ItemTooltip FindOrCreateTooltip()
    {
        var screen = Object.GetAbove<Canvas>()!.Object;
        return screen.Children.Select(part => part.Get<ItemTooltip>()).FirstOrDefault(found => found != null) ?? screen.AddChild(new ItemTooltip());
    }

    /// <summary>Shows the name and the description of an item and, if they are known, its source and the time in which it is produced.</summary>
    sealed class ItemTooltip : TooltipBase
    {
        static readonly Lkey<LString> Source = "Comes from: [0]";

        readonly Label _name = Lettering.Plain("", 30), _description = Lettering.Sentence("", 24, Palette.Mocha), _source = Lettering.Plain("", 24);
        readonly TimeLabel _time = new(color: Palette.Cocoa, size: 26);

        public ItemTooltip()
        {
            _description.Rect.PreferredWidth = 380;
            Bubble.Add(_name, _description, _source, _time);
        }

        public void Show(UIRect target, ItemStack stack)
        {
            _name.Localized(stack.GetName());
            _description.Localized(stack.GetDescription());
            var source = Origins.Of(stack)?.GetName(stack.itemId);
            _source.Object.Active = source is not null;
            _source.Localized(source is null ? null : Source[source]);
            var recipe = ItemsMap.Instance.GetRecipe(stack.itemId);
            _time.Object.Active = recipe != null;
            // Without a start time, this is the duration for a recipe that starts now.
            if (recipe != null)
                _time.Text = Recipes.InstanceReadonly.GetDuration(recipe, startTime: Timestamp.Null).GetFormatter().Countdown;
            Show(target, changeEvent: null);
        }
    }
}
