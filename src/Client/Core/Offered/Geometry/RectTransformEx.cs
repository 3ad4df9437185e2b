using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: sizes, edges and pivot of interface elements.</summary>
public static class RectTransformEx
{
    extension(UiRect rect)
    {
        /// <summary>The smallest size that its layout element asks for; zero without one, or when groups ignore it.</summary>
        public Vector2 GetLayoutElementSize() => rect.Object.Get<LayoutElement>() is { Ignored: false } element ? element.Minimum : Vector2.Zero;

        /// <summary>The size that its layout group prefers; zero without one.</summary>
        public Vector2 GetLayoutGroupSize() =>
            rect.Object.Get<LayoutGroup>() is { } group ? new Vector2(group.PreferredExtent(0).Preferred, group.PreferredExtent(1).Preferred) : Vector2.Zero;

        /// <summary>The first that is known of: layout element, layout group, its own size.</summary>
        public Vector2 GetSize() =>
            rect.GetLayoutElementSize() is var element && element != Vector2.Zero ? element
            : rect.GetLayoutGroupSize() is var group && group != Vector2.Zero ? group
            : rect.SizeDelta;

        public Box GetBounds() => new(rect.Position, rect.GetSize().ToV3XY());

        /// <summary>Encloses the active children too, unless the layout tells its size.</summary>
        public Box GetBoundsWithChildren()
        {
            var own = new Box(rect.LocalPosition, rect.GetSize().ToV3XY());
            if (rect.GetLayoutElementSize() != Vector2.Zero || rect.GetLayoutGroupSize() != Vector2.Zero)
                return own;

            foreach (var child in rect.Children.OfType<UiRect>().Where(child => child.Object.Active))
            {
                var box = new Box(child.LocalPosition, child.GetSize().ToV3XY());
                own = Box.Between(Vector3.Min(own.Lower, box.Lower), Vector3.Max(own.Upper, box.Upper));
            }

            return own;
        }

        // Edges in the world by the wanted size and the own scale.
        public float GetTop() => rect.Position.Y + rect.GetSize().Y * rect.LocalScale.Y * (1 - rect.Pivot.Y);
        public float GetBottom() => rect.Position.Y - rect.GetSize().Y * rect.LocalScale.Y * rect.Pivot.Y;
        public float GetRight() => rect.Position.X + rect.GetSize().X * rect.LocalScale.X * (1 - rect.Pivot.X);
        public float GetLeft() => rect.Position.X - rect.GetSize().X * rect.LocalScale.X * rect.Pivot.X;

        // Edges in the world by the present rectangle; the scale is ignored.
        public float GetWorldTop() => rect.Position.Y + (1 - rect.Pivot.Y) * rect.Size.Y;
        public float GetWorldBottom() => rect.Position.Y - rect.Pivot.Y * rect.Size.Y;
        public float GetWorldRight() => rect.Position.X + (1 - rect.Pivot.X) * rect.Size.X;
        public float GetWorldLeft() => rect.Position.X - rect.Pivot.X * rect.Size.X;

        /// <summary>Changes the pivot and leaves the rectangle where it is.</summary>
        public void SetPivot(Vector2 pivot)
        {
            if (rect.Live() == null)
                return;

            var offset = rect.LocalScale * (rect.Size * (rect.Pivot - pivot)).ToV3XY();
            rect.Pivot = pivot;
            rect.LocalPosition -= offset;
        }
    }
}
