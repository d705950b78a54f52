/*
 * Checks the weight of the baked monster models and what posing them allocates. Triangles are
 * counted in the coarse figures, and the parade of ten supplies live models for the frame.
 */
using Pembra.Content;

namespace Pembra.Bench;

static class ModelMeasures
{
    [Measure("models")]
    static IEnumerable<Reading> Measure()
    {
        var figures = Workshop.FilesIn(Folders.Baked, "*.figure").Select(file => Figure.FromBytes(File.ReadAllBytes(file)));
        // Three entries make one triangle.
        var triangles = figures.Select(figure => figure.Coarse.Triangles.Length / 3.0).ToList();
        yield return new("models: triangles on the field, median", MeasureTool.Median(triangles), 6500);
        yield return new("models: triangles on the field, most", triangles.Max(), 12000);

        Parade.OnTheField();
        var models = World.Roots.SelectMany(root => root.GetAllInChildren<Model>()).ToList();
        // A first frame runs unmeasured, so that what is set up once does not count.
        Frame();
        yield return new("models: bytes allocated by a frame of ten posed models", MeasureTool.Bytes(Frame), 0);

        void Frame()
        {
            World.Step(1 / 60f);
            foreach (var model in models) model.Pose();
        }
    }
}
