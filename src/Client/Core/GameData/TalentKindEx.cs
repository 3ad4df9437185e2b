using Kalvo.Engine.Descriptions.Talents;

namespace Game.Utils.Extensions;

public static class TalentKindEx
{
    extension(TalentType talent)
    {
        /// <summary>The name under which the talent's texts are stored.</summary>
        public string GetName() => talent switch
        {
            TalentType.Damage => "PerkStrength",
            TalentType.MaxHp => "PerkPower",
            TalentType.HpRecovery => "PerkRestoration",
            TalentType.CollisionDamage => "PerkBulwark",
            TalentType.UpRecovery => "PerkInspire",
            TalentType.MainSpecification => "PerkEnhance",
            _ => "",
        };

        public string GetLocalizedName() => ScriptLocalization.Get(talent.GetName() + "_Name");
        public string GetLocalizedDescription() => ScriptLocalization.Get(talent.GetName() + "_Desc");
    }
}
