namespace Kalvo.Engine;

/// <summary>How much of each kind of loot a battle may still give.</summary>
[Serializable]
public struct LootLimit
{
    public int Xp;
    public int Gold;
    public int Crystals;
    public int Weapons;
    public int Armors;
    public int Pets;
    public int Totems;
    public int CommonKey;
    public int UncommonKey;
    public int RareKey;
    public int EpicKey;
    public int LegendaryKey;
    public int MythicKey;
}
