namespace Corvane.Client.Tests;

/// <summary>A horizontal list of white cards. Each item is the width of its card.</summary>
sealed class CardList : HorizontalScrollableList<int, CardList.Card>
{
    /// <summary>The distance from one card of <see cref="Show"/> to the next: their width and the gap between them.</summary>
    public const int CardDistance = 100;

    /// <summary>How many cards the list has created. It uses them again for other items.</summary>
    public int CreatedCards { get; private set; }

    /// <summary>The indices of the items that have a card.</summary>
    public int[] Indices => [.. GetVisibleViewIndex().Select(card => card.Index)];

    /// <summary>Shows a list of equal cards.</summary>
    /// <param name="stage">The canvas for the list.</param>
    /// <param name="count">The number of items.</param>
    /// <param name="width">The width of the list's visible area.</param>
    public static CardList Show(Stage stage, int count, int width)
    {
        var list = stage.Show(new CardList { Rect = { Size = new(width, 200) } });
        list.SetEqualCards(count);
        stage.App.Frames();
        return list;
    }

    public void SetEqualCards(int count) => SetData([.. Enumerable.Repeat(CardDistance - (int)spacing, count)]);

    /// <summary>Returns the centre of a card on the screen.</summary>
    public Vector2 GetCenter(int index) => GetVisibleViews().ElementAt(index).Rect.ScreenAt(.5f, .5f);

    protected override float GetWidth(int item) => item;

    protected override Card Instantiate()
    {
        CreatedCards++;
        return new();
    }

    /// <summary>A card that shows its width.</summary>
    public sealed class Card : UIComponent, IDataView<int>
    {
        readonly Label _text = new();

        public Card()
        {
            Rect.Size = new(0, 50);
            With = [new Image()];
            Children = [_text];
        }

        public void SetData(int data) => _text.Show($"{data}");
    }
}
