namespace Corvane.Gui;

/// <summary>Lists in a layout that is built by code.</summary>
public static class ProtoGuiLists
{
    /// <summary>A list of one kind of component, which shows the data itself.</summary>
    /// <param name="gui">Where to.</param>
    /// <param name="style">Of the list. Null is a row.</param>
    /// <param name="elementStyle">Of what bears the component.</param>
    /// <param name="setup">Builds on each new element. What an <see cref="IProtoGuiElement"/> builds comes after it.</param>
    public static SimpleList List<TElement>(this ProtoGui gui, Func<SceneObject>? style = null, Func<SceneObject>? elementStyle = null, Action<ProtoGui, TElement>? setup = null)
        where TElement : Component, new()
    {
        return gui.Element(style ?? gui.set.horizontal).Object.Add(new SimpleList { prefab = CreateElement });

        SceneObject CreateElement()
        {
            var element = (elementStyle ?? gui.set.listElement)();
            var component = element.Add(new TElement());
            var content = new ProtoGui(element.Rect, gui.set);
            setup?.Invoke(content, component);
            (component as IProtoGuiElement)?.Fill(content);
            return element;
        }
    }

    /// <summary>A list whose elements a function fills.</summary>
    /// <param name="gui">Where to.</param>
    /// <param name="elementFiller">Builds an element, and gives what shows one item there.</param>
    /// <param name="style">Of the list. Null is a row.</param>
    /// <param name="elementStyle">Of what the function fills.</param>
    public static ProtoGuiSimpleList List<TData>(this ProtoGui gui, Func<ProtoGui, Action<TData>> elementFiller, Func<SceneObject>? style = null, Func<SceneObject>? elementStyle = null) =>
        gui.Element(style ?? gui.set.horizontal).Object.Add(new ProtoGuiSimpleList { style = gui.set, filler = elementFiller, prefab = elementStyle ?? gui.set.listElement });

    /// <summary>The same in cells of one size.</summary>
    /// <param name="gui">Where to.</param>
    /// <param name="elementFiller">Builds an element, and gives what shows one item there.</param>
    /// <param name="elementSize">Of a cell.</param>
    /// <param name="horizontal">It grows to the right, column by column, instead of downwards, row by row.</param>
    /// <param name="rows">How many cells lie across the way in which it grows.</param>
    /// <param name="spacing">Between the cells.</param>
    /// <param name="elementStyle">Of what the function fills.</param>
    public static ProtoGuiSimpleList GridList<TData>(this ProtoGui gui, Func<ProtoGui, Action<TData>> elementFiller, Vector2 elementSize, bool horizontal, int rows,
        Vector2 spacing = default, Func<SceneObject>? elementStyle = null)
    {
        var list = gui.List(elementFiller, gui.set.gridList, elementStyle);
        if (list.Object.Get<Grid>() is { } grid)
        {
            (grid.CellSize, grid.Gap, grid.FillsColumnsFirst) = (elementSize, spacing, horizontal);
            grid.Rows = horizontal ? rows : null;
            grid.Columns = horizontal ? null : rows;
        }
        return list;
    }

    /// <param name="gui">Where to.</param>
    /// <param name="size">Of the pictures.</param>
    /// <param name="background">Each stack lies on a panel of its own.</param>
    /// <param name="mode">What the numbers tell.</param>
    /// <param name="style">Of the list. Null is a row.</param>
    /// <param name="elementStyle">Of what bears a stack.</param>
    public static SimpleList ItemStackList(this ProtoGui gui, int size, bool background, ItemStackView.ViewMode mode, Func<SceneObject>? style = null, Func<SceneObject>? elementStyle = null) =>
        gui.List<ItemStack>(element =>
        {
            if (background)
                element.PanelBackground();
            return element.Element<ItemStackView>(() => new ItemStackView(size, below: true) { defaultMode = mode }).value!.SetData;
        }, style, elementStyle);
}
