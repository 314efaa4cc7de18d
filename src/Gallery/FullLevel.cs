/*
 * Fills a stage with a base, three towers, 28 posts along the rim and up to 368 scattered things,
 * 400 in all. The fixed pieces are placed first; the local Place then draws random spots and
 * rejects those that touch a circle in the shared list of taken ones.
 */
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>400 things on a stage, as many as a level holds at its start. Some are see-through.</summary>
internal static class FullLevel
{
    public static void Scatter(Stage stage)
    {
        var random = new RandomSource(4);
        stage.Add(Models.Base, default).ReceivesShadows = true;
        foreach (var place in new Vector3[] { new(-4.5f, 0, 4), new(4.5f, 0, 4), new(0, 0, -6) })
            stage.Add(Models.Tower, place).ReceivesShadows = true;
        for (int i = -3; i <= 3; i++)
        {
            stage.Add(Models.Post, new Vector3(i * 6, 0, 25.6f));
            stage.Add(Models.Post, new Vector3(i * 6, 0, -25.6f));
            stage.Add(Models.Post, new Vector3(21.6f, 0, i * 6));
            stage.Add(Models.Post, new Vector3(-21.6f, 0, i * 6));
        }

        // Starts with the circles of the base and the towers. The large things follow first, while
        // there is still room for them.
        var taken = new List<(Vector2 Place, float Radius)> { (default, 3), (new(-4.5f, 4), 2), (new(4.5f, 4), 2), (new(0, -6), 2) };
        Place([Models.MossLarge, Models.EmberLarge], 8, 2.2f, seeThrough: 2);
        Place([Models.MossMiddle, Models.EmberMiddle], 36, 1.5f, seeThrough: 3);
        Place([Models.Enemy], 40, 0.7f, seeThrough: 0);
        Place([Models.MossSmall, Models.EmberSmall], 284, 0.55f, seeThrough: 0);

        void Place(Mesh[] meshes, int count, float radius, int seeThrough)
        {
            // The limit ends the search on a crowded stage, which then holds fewer things.
            for (int tries = 0; count > 0 && tries < 20000; tries++)
            {
                var place = new Vector2(random.Range(-1, 1), random.Range(-1, 1)) * stage.HalfSize;
                if (taken.Exists(other => Vector2.Distance(other.Place, place) < other.Radius + radius))
                    continue;
                taken.Add((place, radius));
                var thing = stage.Add(meshes[count % meshes.Length], new Vector3(place.X, 0, place.Y), random.Next(360));
                // Compares before counting down, so the last ones become see-through: of 8 with
                // seeThrough 2, those placed at counts 2 and 1.
                if (count-- <= seeThrough)
                    thing.Material.Color = thing.Material.Color with { A = 0.3f };
            }
        }
    }
}
