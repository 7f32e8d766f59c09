namespace Corvane.Services;

// Windows that show many items in a grid.
public sealed partial class DebugView
{
    const int CategoriesInARow = 7;

    /// <summary>Opens a window that shows items by category.</summary>
    /// <param name="onDrawItem">Draws the controls of an item, below its picture.</param>
    public static void ShowGridWindow<TContext, TItem>(TContext context, Action<DebugGui, string, TItem, TContext> onDrawItem)
        where TContext : WindowContextWithCategory<TItem> where TItem : notnull
    {
        int category = 0, shown = 0;
        var heights = new List<float>();
        DrawWindow(Draw, new(.8f));

        bool Draw(DebugGui gui)
        {
            var categories = context.Categories;
            if (categories.Count > 1)
                gui.Choice("", ref category, categories, CategoriesInARow);
            category = Math.Min(category, categories.Count - 1);
            if (category < 0)
                return false;
            if (shown != category)
                heights.Clear();
            shown = category;
            using var scroll = gui.Scroll(0);
            var rows = context.GetItems(categories[category]).Chunk(context.ColCount).ToArray();
            gui.Rows(rows.Length, heights, row =>
            {
                using var cells = gui.Row();
                foreach (var item in rows[row])
                    DrawCell(gui, categories[category], item);
            });
            return false;
        }

        void DrawCell(DebugGui gui, string name, TItem item)
        {
            using var cell = gui.Group();
            using var width = gui.Width(context.ItemSize.X);
            var (picture, text) = context.GetContent(item);
            if (picture != null)
                gui.Picture(picture, new(context.ItemSize.X * .6f));
            foreach (string line in text.Split('\n'))
                gui.Cell(line, context.ItemSize.X);
            onDrawItem(gui, name, item, context);
        }
    }
}
