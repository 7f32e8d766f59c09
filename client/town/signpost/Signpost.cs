using Corvane.Gui.Shell;

namespace Corvane.Gui.Town;

/// <summary>Registers a board for the signpost, on which the lowest order is at the top. Each feature adds its own.</summary>
/// <remarks>The board is created once per run of the game. If it is an <see cref="IDropTargetProvider"/>, rewards can fly to it.</remarks>
public sealed record SignpostBoard(int Order, Func<SignpostButton> Create) : IOrderedPart;

/// <summary>The signpost in the HUD, with boards that lead to buildings in the town. Hidden while it has no visible boards.</summary>
public sealed class Signpost : ProfileWidget<PlayerCity>, IDropTargetProvider
{
    readonly SignpostButton[] _boards = [.. Features.All<SignpostBoard>().Select(board => board.Create())];
    readonly UIComponent _post;

    public Signpost()
    {
        // The post is behind the boards, so it isn't part of their column. It extends beyond the lower edge of the window.
        _post = new ShapeImage { Shape = new BlockShape(Palette.Wood, 12, 6), TakesPointers = false };
        _post.Rect.IgnoresLayout = true;
        _post.Rect.Anchor = new(default, new(0, 1), new(0, .5f));
        _post.Rect.Position = new(92, -6);
        _post.Rect.Size = new(30, 84);
        With = [new Column { Gap = 12, FitsWidth = true, FitsHeight = true }];
        Children = [_post, .. _boards];
        for (int i = 0; i < _boards.Length; i++)
            _boards[i].Object.Angles = new(0, 0, i % 2 == 0 ? -1.3f : 1.3f);
        FollowWhileEnabled(() => Inventory.Follow(Invalidate));
        // Some boards change when a waiting time is over. That doesn't change the profile, so they are updated every second.
        FollowWhileEnabled(() => VornSchedule.EachSecond(Invalidate));
    }

    public IDropTarget? GetDropTarget(ItemStack stack) =>
        _boards.OfType<IDropTargetProvider>().Select(board => board.GetDropTarget(stack)).FirstOrDefault(target => target != null);

    protected override void UpdateData()
    {
        foreach (var board in _boards)
            board.UpdateView();
        _post.Object.Active = Array.Exists(_boards, board => board.Object.Active);
    }
}
