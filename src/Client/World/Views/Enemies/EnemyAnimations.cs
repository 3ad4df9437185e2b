using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>The triggers of an enemy's animator, and the endings of its clips' names.</summary>
public enum AnimStateEnemy { Idle, Run, Attack, Damage, Death, JumpIn, JumpOut, Appear, IntroBegin, IntroEnd }

public enum AnimFloatEnemy { PrepareToAttack }

/// <summary>Parts of the names of cues that begin and end a lasting pose.</summary>
public enum AnimLoopConst { Begin, End }

/// <summary>What a body is made of, which decides how a hit sounds. The kinds of enemies are the engine's enumeration of the same name.</summary>
public enum EnemyType { Soft, Wood, Stone, Metal }

/// <summary>What is heard and seen when a figure's trigger is set. The effect is a part of the view, and is shown anew each time.</summary>
public sealed record AnimationCue(AudioId Sound, SceneObject? Effect = null);
