global using Bandwagon.Engine;
global using SkiaSharp;
global using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;
global using Vector2 = System.Numerics.Vector2;
