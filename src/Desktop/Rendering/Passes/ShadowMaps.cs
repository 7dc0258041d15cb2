using Halyard.Desktop.Rendering.Device;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>An array of shadow maps in one texture.</summary>
internal sealed class ShadowMaps
{
    private readonly GpuDevice gpu;
    private readonly GpuTexture maps;
    private readonly GpuTarget[] targets;
    private readonly uint compared;
    private readonly uint plain;

    public ShadowMaps(GpuDevice gpu, int size, int count)
    {
        this.gpu = gpu;
        // In the 400 metres of a map 16 bits are steps of 6 mm, less than any of its texels.
        maps = gpu.Texture(size, size, InternalFormat.DepthComponent16, layers: count);
        targets = new GpuTarget[count];
        for (int i = 0; i < count; i++) targets[i] = gpu.DepthLayer(maps, i);
        // One texture, read in two ways: compared with a depth, and as the depth itself.
        compared = MakeSampler(GLEnum.Linear);
        gpu.Gl.SamplerParameter(compared, SamplerParameterI.CompareMode, (int)GLEnum.CompareRefToTexture);
        gpu.Gl.SamplerParameter(compared, SamplerParameterI.CompareFunc, (int)GLEnum.Lequal);
        plain = MakeSampler(GLEnum.Nearest);
    }

    public int Count => targets.Length;

    public void Begin(int map)
    {
        gpu.Begin(targets[map]);
        gpu.Gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void BindCompared(int unit)
    {
        gpu.Bind(unit, maps);
        gpu.Gl.BindSampler((uint)unit, compared);
    }

    public void BindPlain(int unit)
    {
        gpu.Bind(unit, maps);
        gpu.Gl.BindSampler((uint)unit, plain);
    }

    public void Delete()
    {
        foreach (var target in targets) gpu.Delete(target);
        gpu.Delete(maps);
        gpu.Gl.DeleteSampler(compared);
        gpu.Gl.DeleteSampler(plain);
    }

    private uint MakeSampler(GLEnum filter)
    {
        var gl = gpu.Gl;
        uint sampler = gl.GenSampler();
        // Beyond its rim nothing casts a shadow.
        gl.SamplerParameter(sampler, SamplerParameterI.WrapS, (int)GLEnum.ClampToBorder);
        gl.SamplerParameter(sampler, SamplerParameterI.WrapT, (int)GLEnum.ClampToBorder);
        gl.SamplerParameter(sampler, SamplerParameterF.BorderColor, [1f, 1f, 1f, 1f]);
        gl.SamplerParameter(sampler, SamplerParameterI.MinFilter, (int)filter);
        gl.SamplerParameter(sampler, SamplerParameterI.MagFilter, (int)filter);
        return sampler;
    }
}
