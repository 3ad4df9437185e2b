namespace Kalvo.Engine.Game.Objects;

/// <summary>A rotation or another linear map; (A, B) is the first column, (C, D) the second.</summary>
[Serializable]
public struct Matrix2x2(float a, float b, float c, float d)
{
    public float A = a;
    public float B = b;
    public float C = c;
    public float D = d;

    public static Matrix2x2 operator *(Matrix2x2 m, float s) => new(m.A * s, m.B * s, m.C * s, m.D * s);

    public static Matrix2x2 Inverse(Matrix2x2 m)
    {
        var k = 1f / (m.A * m.D - m.B * m.C);
        return new(m.D * k, -(m.B * k), -(m.C * k), m.A * k);
    }

    public void Inverse() => this = Inverse(this);

    public readonly Point2F Multiply(Point2F p) => new(A * p.X + C * p.Y, B * p.X + D * p.Y);
}
