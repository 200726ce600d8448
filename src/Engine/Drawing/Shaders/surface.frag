// Everything solid. Racers and what can be collected or hit use a second set of light colours, see zones.json.
in vec3 vPlace, vNormal;
in vec3 vColour;             // squared vertex colour, times the squared tint of the instance
in float vFinish;            // matt 0, satin 0.2, gloss 0.4, metal 0.7, signal 0.85, glow 1
in float vShade;             // contact shade from the model builder
out vec4 oColour;
uniform sampler2DShadow uShadow;
uniform mat4 uToShadow;
uniform float uShadowTexel, uAlpha;
uniform vec3 uSun, uSky, uEquator, uGround;  // light colours
uniform vec3 uRim;                           // racers, pick-ups and obstacles; black elsewhere
uniform vec3 uGlow;                          // light of its own, beyond its colours
uniform vec3 uMirrorSky, uMirrorGround;      // the two colours that shiny things reflect

float lit(vec3 n) {          // four taps, each filtered by the hardware; one tap is enough for slow machines
    vec3 p = (uToShadow * vec4(vPlace + n * 0.05, 1.0)).xyz * 0.5 + 0.5;
    vec2 e = min(p.xy, 1.0 - p.xy);
    float inside = clamp(min(e.x, e.y) * 12.0, 0.0, 1.0), t = uShadowTexel;
    if (inside <= 0.0 || p.z > 1.0) return 1.0;
    p.z -= 0.0006;
    float s = texture(uShadow, p + vec3(-t, -0.4 * t, 0.0)) + texture(uShadow, p + vec3(0.4 * t, -t, 0.0))
            + texture(uShadow, p + vec3(t, 0.4 * t, 0.0)) + texture(uShadow, p + vec3(-0.4 * t, t, 0.0));
    return mix(1.0, s * 0.25, inside);
}
void main() {
    vec3 n = normalize(vNormal), eye = normalize(uCamera - vPlace);
    float sun = max(dot(n, uToSun), 0.0), free = sun > 0.0 ? lit(n) : 0.0, edge = 1.0 - max(dot(n, eye), 0.0);
    edge *= edge * edge;
    vec3 around = n.y > 0.0 ? mix(uEquator, uSky, n.y) : mix(uEquator, uGround, -n.y);
    vec3 c = vColour * (around * vShade + uSun * sun * free * (0.55 + 0.45 * vShade));

    bool metal = vFinish > 0.55 && vFinish < 0.78;
    float gloss = vFinish > 0.78 ? 0.6 : clamp(vFinish * 2.5, 0.0, 1.0);
    if (gloss > 0.0) {       // two-colour mirror and one highlight; matt surfaces skip it
        vec3 r = reflect(-eye, n);
        vec3 mirror = mix(uMirrorGround, uMirrorSky, smoothstep(-0.12, metal ? 0.12 : 0.35, r.y)) * vShade;
        float spot = pow(max(dot(r, uToSun), 0.0), mix(14.0, 60.0, gloss)) * free * gloss;
        c = metal ? mix(c, mirror * vColour * 2.1, 0.60 + 0.40 * edge) + uSun * vColour * spot * 1.15
                  : mix(c, mirror, gloss * (0.05 + 0.40 * edge)) + uSun * spot * 0.35;
    }
    c += uRim * edge * vShade * (n.y * 0.5 + 0.5) + uGlow;
    bool glow = vFinish > 0.92;
    if (glow) c = vColour * (1.2 + 0.3 * (1.0 - edge));
    else if (vFinish > 0.78) c = max(c, vColour * (0.80 + 0.25 * max(n.y, 0.0)));
    vec3 seen = fog(c, vPlace);
    oColour = vec4(tone(glow ? mix(seen, c, 0.45) : seen), uAlpha);
}

