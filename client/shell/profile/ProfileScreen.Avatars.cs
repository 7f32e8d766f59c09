/*
 * Shows one avatar that a click selects on the screen. SetData stores the data and shows the face,
 * and Select then switches the ring and the marks using that stored data, so SetData must come
 * first.
 */
using Corvane.Kit;

namespace Corvane.Gui.Shell;

public sealed partial class ProfileScreen
{
    /// <summary>One of the pictures to choose from.</summary>
    public sealed class AvatarView : UIComponent, IDataView<AvatarView.Data>
    {
        const float Radius = 64;

        readonly AvatarFace _face = new(Radius);
        readonly UIComponent _selector = Badge.Check(24), _newTip = new Badge("!", Tone.Honey, 24);

        public AvatarView(ProfileScreen screen)
        {
            Rect.Size = new(180, 172);
            // Both marks share one position, 64 * .8 = 51.2 on each axis, so Select hides the
            // badge while the check mark shows.
            foreach (var mark in (UIComponent[])[_selector, _newTip])
                mark.Rect.Position = new(Radius * .8f, Radius * .8f);
            // Reads data at the click, so a reused view selects its current avatar.
            With = [new Button { Clicked = () => screen.SelectAvatar(data.avatarData) }, new TouchArea()];
            Children = [_face, _selector, _newTip];
        }

        public readonly record struct Data(AvatarData avatarData, bool showNewTooltip);

        public Data data { get; private set; }

        public void SetData(Data data)
        {
            this.data = data;
            _newTip.Object.Active = data.showNewTooltip;
            _face.Show(data.avatarData).Forget();
        }

        public void Select(bool selected)
        {
            _face.Ring = selected ? Tone.Leaf.Face : Palette.White;
            _selector.Object.Active = selected;
            _newTip.Object.Active = data.showNewTooltip && !selected;
        }
    }
}
