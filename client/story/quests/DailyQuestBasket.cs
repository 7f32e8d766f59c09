namespace Corvane.Gui.Story;

/// <summary>The basket of the daily quest. It contains a product for each completed order, and a numbered circle for each one that is still missing.</summary>
sealed class DailyQuestBasket : UIComponent
{
    /// <summary>The height of the products, and their maximum width, in UI units.</summary>
    const float ProductHeight = 168, MaxProductWidth = 150;

    /// <summary>The icons of the products, in this order. After the last one, the first one follows again.</summary>
    static readonly string[] Goods = ["bread", "milk", "strawberryJam", "egg", "cheese", "apple", "honey"];

    readonly Row _products = new() { Align = new(.5f) };
    readonly TitleBoard _count = new("", 46, 210);

    public DailyQuestBasket(float width)
    {
        this.Sized(width, 330);
        var front = new BasketShape(Tone.Berry.Face).Drawn();
        front.Add(_count.On(Anchor.Top, y: 126));
        // The front of the basket covers the lower part of the products.
        Children = [_products.Sized(height: ProductHeight).In(Anchor.FillTop), front.Sized(height: 188).In(Anchor.FillBottom)];
    }

    /// <summary>Shows how many of the required orders are completed.</summary>
    public void Show(int current, int target)
    {
        _count.Localized(GlobalKeys.Relative[current, target]);
        _products.Object.DestroyChildren();
        float width = MathF.Min(MaxProductWidth, (Rect.Size.X - 60) / target);
        for (int i = 0; i < target; i++)
        {
            var product = i < current ? Product(Goods[i % Goods.Length], width) : FreePlace(i + 1, width);
            _products.Add(product.Sized(width, ProductHeight));
        }
    }

    static Panel Product(string icon, float width) => new()
    {
        Children = [Icons.Image(icon, width * 1.21f), Badge.Check(21).On(Anchor.TopRight, width * .13f, 26)]
    };

    static Panel FreePlace(int number, float width)
    {
        float radius = width * .39f;
        var circle = new PlateShape(Palette.Butter, radius) { Line = (Palette.Crust, 4), IsDashed = true }.Drawn().Sized(2 * radius, 2 * radius);
        // The number is above the centre, because the basket covers the lower part of the circle.
        circle.Add(Lettering.Plain($"{number}", 46, Palette.Crust).Centred().Sized(height: 60).In(Anchor.FillTop, new(0, width * .08f, 0, 0)));
        return new Panel { Children = [circle] };
    }
}
