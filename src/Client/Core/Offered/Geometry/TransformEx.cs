using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>
/// Offered to authors: moves, sizes and turns objects along single axes. "To" sets, "By" adds, and the plain form does what its flag says.
/// </summary>
public static class TransformEx
{
    extension(Transform t)
    {
        public void Move(Vector3 v, bool relative) => t.Position = relative ? t.Position + v : v;
        public void MoveTo(Vector3 v) => t.Position = v;
        public void MoveBy(Vector3 v) => t.Position += v;
        public void MoveX(float x, bool relative) => t.Position = With(t.Position, 0, x, relative);
        public void MoveXTo(float x) => t.MoveX(x, relative: false);
        public void MoveXBy(float x) => t.MoveX(x, relative: true);
        public void MoveY(float y, bool relative) => t.Position = With(t.Position, 1, y, relative);
        public void MoveYTo(float y) => t.MoveY(y, relative: false);
        public void MoveYBy(float y) => t.MoveY(y, relative: true);
        public void MoveZ(float z, bool relative) => t.Position = With(t.Position, 2, z, relative);
        public void MoveZTo(float z) => t.MoveZ(z, relative: false);
        public void MoveZBy(float z) => t.MoveZ(z, relative: true);

        public void LocalMove(Vector3 v, bool relative) => t.LocalPosition = relative ? t.LocalPosition + v : v;
        public void LocalMoveTo(Vector3 v) => t.LocalPosition = v;
        public void LocalMoveBy(Vector3 v) => t.LocalPosition += v;
        public void LocalMoveX(float x, bool relative) => t.LocalPosition = With(t.LocalPosition, 0, x, relative);
        public void LocalMoveXTo(float x) => t.LocalMoveX(x, relative: false);
        public void LocalMoveXBy(float x) => t.LocalMoveX(x, relative: true);
        public void LocalMoveY(float y, bool relative) => t.LocalPosition = With(t.LocalPosition, 1, y, relative);
        public void LocalMoveYTo(float y) => t.LocalMoveY(y, relative: false);
        public void LocalMoveYBy(float y) => t.LocalMoveY(y, relative: true);
        public void LocalMoveZ(float z, bool relative) => t.LocalPosition = With(t.LocalPosition, 2, z, relative);
        public void LocalMoveZTo(float z) => t.LocalMoveZ(z, relative: false);
        public void LocalMoveZBy(float z) => t.LocalMoveZ(z, relative: true);

        public void Scale(Vector3 v, bool relative) => t.LocalScale = relative ? t.LocalScale + v : v;
        public void ScaleTo(Vector3 v) => t.LocalScale = v;
        public void ScaleBy(Vector3 v) => t.LocalScale += v;
        public void Scale(float s, bool relative) => t.Scale(new Vector3(s), relative);
        public void ScaleTo(float s) => t.ScaleTo(new Vector3(s));
        public void ScaleBy(float s) => t.ScaleBy(new Vector3(s));
        public void ScaleX(float x, bool relative) => t.LocalScale = With(t.LocalScale, 0, x, relative);
        public void ScaleXTo(float x) => t.ScaleX(x, relative: false);
        public void ScaleXBy(float x) => t.ScaleX(x, relative: true);
        public void ScaleY(float y, bool relative) => t.LocalScale = With(t.LocalScale, 1, y, relative);
        public void ScaleYTo(float y) => t.ScaleY(y, relative: false);
        public void ScaleYBy(float y) => t.ScaleY(y, relative: true);
        public void ScaleZ(float z, bool relative) => t.LocalScale = With(t.LocalScale, 2, z, relative);
        public void ScaleZTo(float z) => t.ScaleZ(z, relative: false);
        public void ScaleZBy(float z) => t.ScaleZ(z, relative: true);

        public void WithRotation(Vector3 rotation) => t.Euler = rotation;
        public void RotateX(float x) => t.Euler = t.Euler with { X = x };
        public void RotateY(float y) => t.Euler = t.Euler with { Y = y };
        public void RotateZ(float z) => t.Euler = t.Euler with { Z = z };

        /// <summary>A way to the target by a point aside of the start, in a random direction.</summary>
        public Motion DoMoveByCurve(Vector3 target, float time, float amplitude)
        {
            var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * 2 * MathF.PI);
            return Motions.Path(t, [t.Position + new Vector3(cos, sin, 0) * amplitude, target], time);
        }

        /// <summary>The objects below, each followed by its own; nothing below an inactive one unless those are wanted too.</summary>
        public List<Transform> Childs(bool recursive = false, bool includeInactive = false)
        {
            var found = new List<Transform>();
            Collect(t, recursive, includeInactive, found);
            return found;
        }

        public void ClearChilds()
        {
            foreach (var child in t.Children)
                Scene.Destroy(child.Object);
        }
    }

    // Elements of the interface are moved by their place between the anchors.
    extension(UiRect t)
    {
        public void Move(Vector2 v, bool relative) => t.Anchored = relative ? t.Anchored + v : v;
        public void MoveTo(Vector2 v) => t.Anchored = v;
        public void MoveBy(Vector2 v) => t.Anchored += v;
        public void MoveX(float x, bool relative) => t.Anchored = t.Anchored with { X = relative ? t.Anchored.X + x : x };
        public void MoveXTo(float x) => t.MoveX(x, relative: false);
        public void MoveXBy(float x) => t.MoveX(x, relative: true);
        public void MoveY(float y, bool relative) => t.Anchored = t.Anchored with { Y = relative ? t.Anchored.Y + y : y };
        public void MoveYTo(float y) => t.MoveY(y, relative: false);
        public void MoveYBy(float y) => t.MoveY(y, relative: true);
    }

    static void Collect(Transform t, bool recursive, bool includeInactive, List<Transform> into)
    {
        foreach (var child in t.Children)
        {
            if (!includeInactive && !child.Object.Active)
                continue;

            into.Add(child);
            if (recursive)
                Collect(child, recursive: true, includeInactive, into);
        }
    }

    static Vector3 With(Vector3 vector, int axis, float value, bool relative)
    {
        vector[axis] = relative ? vector[axis] + value : value;
        return vector;
    }
}
