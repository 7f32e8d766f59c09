namespace Corvane.Gui.Town;

public sealed partial class ProfileScreen
{
    /// <summary>An avatar on the citizen card. The player can choose it unless it is locked.</summary>
    public sealed class AvatarView : UIComponent, IDataView<AvatarView.Data>
    {
        const float Radius = 64;

        readonly AvatarFace _face = new(Radius);
        readonly CanvasGroup _fade = new();
        readonly UIComponent _selector = Badge.Check(24), _newTip = new Badge("!", Tone.Honey, 24), _locker = Icons.Image("lock", 56);

        public AvatarView(Action<AvatarView> clicked)
        {
            Rect.Size = new(180, 172);
            _selector.Rect.Position = _newTip.Rect.Position = new(Radius * .8f, Radius * .8f);
            _locker.Rect.Position = new(Radius * .7f, -Radius * .7f);
            With = [new Button { Clicked = () => clicked(this) }, new TouchArea()];
            _face.Object.Add(_fade);
            Children = [_face, _selector, _newTip, _locker];
        }

        /// <summary>An avatar, whether it has the mark for new ones, and the season's award that contains it, or null if the player has the avatar.</summary>
        public readonly record struct Data(AvatarData avatarData, bool showNewTooltip, SeasonPassProgress.SearchAwardData? seasonAward = null)
        {
            public bool isAvailable => seasonAward == null;
        }

        public Data data { get; private set; }

        public void SetData(Data data)
        {
            this.data = data;
            _locker.Object.Active = !data.isAvailable;
            _fade.Alpha = data.isAvailable ? 1 : .55f;
            _face.Show(data.avatarData).Forget();
        }

        /// <summary>Shows whether the avatar is chosen and, if it isn't, whether it is new. Must be called after <see cref="SetData"/>.</summary>
        public void Select(bool selected)
        {
            _face.Ring = selected ? Tone.Leaf.Face : Palette.White;
            _selector.Object.Active = selected;
            _newTip.Object.Active = data.showNewTooltip && !selected;
        }
    }
}
