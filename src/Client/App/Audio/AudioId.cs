namespace Game;

/// <summary>All sounds of the game. The clip that plays for an id has its name.</summary>
public enum AudioId
{
    None, AmbientWorld1, AmbientWorld2, AmbientWorld3, AmbientWorld4, AmbientWorld5, Unhide, Spawn_monster, Player_hit, SoftHit, WoodHit, StoneHit,
    MetalHit, Freeze, Blaze, Shock, BoomerangThrow, ScytheThrow, ArrowShot, DaggerThrow, Throw_attack, Throw_bomb, MagicMissile, BeamAttack, Explosion,
    BallAttack, StumpJump, WindAttack, Wind_attack_strong, Bite, FireBreath, LightningStrike, DogCharge, Boss_jump_start, Boss_jump_land, ElectricChain,
    WeaponSwing, Chest_spawned, Open_chest, Inventory_info, Inventory_interaction, Fuse, World_choose, Roll, Spin, Click, Close, MetaGame, Slide,
    RewardCoins, RewardGems, BossMusic, SpawnOnTheLevel, OutOfBattleInteraction, Steps1, PlayerDeath, CountDown, CoinsAbsorbed, CoinsOnTheGround,
    ItemDrop, Open_door, LevelUp, AbilityAssigned, AbilityAssignedNumerical, HpAdded, Steps2, Steps3, Steps4, AxeThrow, StoneThrow, RewardBlue,
    RewardGreen, RewardViolet, RewardGold, OpenChest1, OpenChest2, OpenChest3, OpenChest4, Splash_audio, Loading_screen, Click_switch, Button_play,
    Ability_window, Wheel_fortune_appear, Wheel_fortune_reward, Death_enemy, Level_transition, EquipItem, PerkButton, PerkWheel, PerkReward, ClickMap,
    InventoryButton, FusionButton, ItemUpgrade, ChestLobby, ExperienceSelect, JngWin, Boss_defeat, Boss_entrance, Boss_intro, Wheel_result, Hero_levelUp,
    OpenNewMap, Chapter_up, Immortal_shield, SpinNew, LobbyChest, LevelUpWindow, RewardItem, RewardRed,
}
