// the colour is multiplied by alpha, so its grey is as well; tone is the share of grey, and its brightness
vec4 toned(vec4 c, vec2 tone) { return vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(.3, .59, .11)) * tone.y), tone.x), c.a); }
