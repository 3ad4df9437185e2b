using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Graphs;

namespace ContentBuilder.Graphs;

/// <summary>A graph of the battle's data, with the name of its owner and the words in which it is shown.</summary>
sealed record StoredGraph(string Owner, GraphDescription Graph, Vocabulary Vocabulary)
{
    public static IEnumerable<StoredGraph> AllIn(KalvoDescriptions battle, Names names) =>
    [
        .. from enemy in battle.Enemies
           where enemy.Graph != null
           select new StoredGraph(names.NameOf("enemy", enemy.Id), enemy.Graph!, Vocabularies.Enemy),
        .. battle.Pets.Select(pet => new StoredGraph(names.NameOf("pet", pet.Id), pet.Graph!, Vocabularies.Pet)),
        .. battle.Buddies.Select(buddy => new StoredGraph(names.NameOf("buddy", buddy.Id), buddy.Graph!, Vocabularies.Buddy)),
    ];
}
