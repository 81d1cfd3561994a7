global using System.Numerics;
global using SkiaSharp;
global using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;
