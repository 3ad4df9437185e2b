namespace Kalvo.Engine.Descriptions;

/// <summary>Extra shots in each direction, fired with every attack.</summary>
[Serializable]
public struct WeaponAbility
{
    public int MultiShot;
    public int Front;
    public int Back;
    public int Sides;
    public int FrontDiagonals;
    public int BackDiagonals;
}

/// <summary>A bullet let loose where another one ends.</summary>
[Serializable]
public struct BulletAfterDeath
{
    public int BulletId;
    public int Damage;
    public bool Exist;
    public WeaponAbility WeaponAbility;
}
